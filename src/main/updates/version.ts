export const VERSION = /^\d+\.\d+\.\d+$/

export const compareVersions = (one: string, other: string) =>
  one.localeCompare(other, 'en', { numeric: true })

export const isNewer = (version: string, than: string) => compareVersions(version, than) > 0
