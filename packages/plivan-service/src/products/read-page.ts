import { readableHost } from '@plivan/contract/host-name.ts'
import type { ProductPage } from '@plivan/contract/records/product.ts'
import { refuse } from '../http/refuse.ts'
import type { MediaEntry } from '../media/media-files.ts'

const READING_MS = 1500
const SLOW_MS = 25_000
const NOTHING: ProductPage = { name: '', description: '', sizes: [] }

/** How long reading a page takes. A host named "slow" takes longer. */
export const readingTime = (url: string) =>
  new URL(url).hostname.includes('slow') ? SLOW_MS : READING_MS

/**
 * Simulates reading a product's web page. The last words of its address become the product. A host
 * named "offline" cannot be read, and a shop's front page says nothing about a product.
 */
export function readProductPage(url: string, catalogue: readonly MediaEntry[]): ProductPage {
  const { hostname, pathname } = new URL(url)
  if (hostname.includes('offline')) {
    return refuse(
      'UPSTREAM_REJECTED',
      `${readableHost(hostname)} does not answer. Look whether the page opens in a browser.`,
    )
  }
  const segment = pathname
    .split('/')
    .findLast(Boolean)
    ?.replace(/\.\w+$/, '')
  // Unlike `decodeURI`, this leaves broken escapes as they are.
  const words = new URLSearchParams(`words=${segment ?? ''}`).get('words')
  if (!words) return NOTHING
  const known = catalogue.find(({ kind, product }) => kind === 'product' && product === words)
  if (known) return { name: known.title, description: known.script.join(' '), sizes: [] }
  const name = words.replace(/[^\p{L}\p{N}]+/gu, ' ').trim()
  // No description is invented, because it would appear in the product's ads.
  return { ...NOTHING, name: name.charAt(0).toUpperCase() + name.slice(1) }
}
