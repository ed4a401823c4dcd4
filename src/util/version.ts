/** True when the release comes after the running version; compared number by number. */
export function isNewer(release: string, running: string): boolean {
  const [a, b] = [release, running].map((version) => version.split('.').map(Number))
  for (let i = 0; i < Math.max(a!.length, b!.length); i++) {
    const step = (a![i] || 0) - (b![i] || 0)
    if (step) return step > 0
  }
  return false
}
