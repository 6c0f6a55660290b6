/** Whether a version like "1.10.2" is newer than another, part by part. */
export function isNewer(version: string, than: string) {
  const own = than.split('.').map(Number)
  const parts = version.split('.').map(Number)
  for (let place = 0; place < Math.max(parts.length, own.length); place++) {
    const difference = (parts[place] ?? 0) - (own[place] ?? 0)
    if (difference) return difference > 0
  }
  return false
}
