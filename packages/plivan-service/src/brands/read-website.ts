import type { StoredBrand } from './brands-module.ts'

export const QUEUED_MS = 500
export const READING_MS = 3500

type Found = Pick<
  StoredBrand,
  'analysisStatus' | 'analysisError' | 'logoUrl' | 'heroUrl' | 'shotUrl'
>

/**
 * Pretends to read a website. A host named "offline" cannot be read, and one named "blank" has
 * nothing to show, so that both failures can be seen.
 */
export function readWebsite(link: string, picture: (name: 'logo' | 'page') => string): Found {
  const { hostname } = new URL(link)
  const nothing = { logoUrl: null, heroUrl: null, shotUrl: null }
  if (hostname.includes('offline')) {
    return {
      ...nothing,
      analysisStatus: 'failed',
      analysisError: `${hostname} does not answer. Look whether it opens in a browser.`,
    }
  }
  if (hostname.includes('blank')) {
    return {
      ...nothing,
      analysisStatus: 'ready',
      analysisError: `We found no picture on ${hostname}.`,
    }
  }
  return {
    analysisStatus: 'ready',
    analysisError: null,
    logoUrl: picture('logo'),
    heroUrl: null,
    shotUrl: picture('page'),
  }
}
