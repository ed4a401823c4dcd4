const hues = ['blue', 'violet', 'teal', 'green', 'amber', 'orange', 'red'] as const

/** The same id has the same hue on every device. */
export function hueOf(id: string): (typeof hues)[number] {
  let sum = 0
  for (const letter of id) sum = (sum * 31 + letter.codePointAt(0)!) % 1_000_003
  return hues[sum % hues.length]!
}

/** What is left of a name in a face: its last two characters, without what stands in brackets behind it. */
export const faceText = (name: string): string =>
  Array.from(name.replace(/[（(][^）)]*[）)]?\s*$/, '').trim() || name.trim())
    .slice(-2)
    .join('')
