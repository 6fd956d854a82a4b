const UNITS = ['B', 'KB', 'MB', 'GB', 'TB']

export function formatBytes(bytes?: number | null) {
  if (bytes == null || !Number.isFinite(bytes) || bytes < 0) return ''
  let value = bytes
  let step = 0
  while (value >= 1024 && step < UNITS.length - 1) {
    value /= 1024
    step += 1
  }
  const decimals = step === 0 || value >= 10 ? 0 : 1
  return `${value.toFixed(decimals).replace(/\.0$/, '')} ${UNITS[step]}`
}
