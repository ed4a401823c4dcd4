/** A length of time as minutes and seconds: "2:05". */
export function clock(time: number): string {
  const seconds = Math.round(time)
  return `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`
}
