import { readableHost } from '@plivan/contract/host-name.ts'
import type { StoredBrand } from './brands-module.ts'

export const QUEUED_MS = 500
export const READING_MS = 3500

type Found = Pick<StoredBrand, 'analysisStatus' | 'analysisError'> &
  Partial<Pick<StoredBrand, 'logoUrl' | 'shotUrl'>>

/**
 * Simulates reading a website. To demonstrate failures, a host named "offline" cannot be read, and
 * one named "blank" has no pictures. The brand then keeps its existing pictures.
 */
export function readWebsite(link: string, picture: (name: 'logo' | 'page') => string): Found {
  const hostname = readableHost(new URL(link).hostname)
  if (hostname.includes('offline')) {
    return {
      analysisStatus: 'failed',
      analysisError: `${hostname} does not answer. Look whether it opens in a browser.`,
    }
  }
  if (hostname.includes('blank')) {
    return {
      analysisStatus: 'ready',
      analysisError: `We found no picture on ${hostname}.`,
    }
  }
  return {
    analysisStatus: 'ready',
    analysisError: null,
    logoUrl: picture('logo'),
    shotUrl: picture('page'),
  }
}
