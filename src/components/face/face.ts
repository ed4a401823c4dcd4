const hues = ['blue', 'violet', 'teal', 'green', 'amber', 'orange', 'red'] as const

/** Without what stands in brackets behind it. */
const bare = (name: string): string => name.replace(/[（(][^）)]*[）)]?\s*$/, '').trim() || name.trim()

/** Chat, organisation and approval each know a person under another id: only his name is the same everywhere. */
export function hueOf(name: string): (typeof hues)[number] {
  let sum = 0
  for (const letter of bare(name)) sum = (sum * 31 + letter.codePointAt(0)!) % 1_000_003
  return hues[sum % hues.length]!
}

/** What is left of a name in a face: its last two characters. */
export const faceText = (name: string): string => Array.from(bare(name)).slice(-2).join('')
