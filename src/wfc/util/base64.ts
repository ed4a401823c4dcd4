/**
 * Converts text and bytes to base64 and back, through strings that hold one character per byte.
 */
const CHUNK = 0x8000

export function bytesToBase64(bytes: Uint8Array): string {
  let binary = ''
  // One call with every byte as an argument could overflow the stack, hence slices of 32768.
  for (let i = 0; i < bytes.length; i += CHUNK) binary += String.fromCharCode(...bytes.subarray(i, i + CHUNK))
  return btoa(binary)
}

const base64ToBytes = (base64: string): Uint8Array<ArrayBuffer> =>
  Uint8Array.from(atob(base64), (char) => char.charCodeAt(0))

export const utf8_to_b64 = (text: string): string => bytesToBase64(new TextEncoder().encode(text))
export const b64_to_utf8 = (base64: string): string => new TextDecoder().decode(base64ToBytes(base64))
