import type { Brand } from '@plivan/contract/records/brand.ts'
import { brandLink } from '../../brands/entry/brand-link.ts'
import { BRANDS_POLL_MS, isBrandRead, useBrandsStore } from '../../brands/entry/brands-store.ts'
import { startTimer } from '../../core/analytics/timer.ts'
import { track } from '../../core/analytics/track.ts'
import { errorMessage, isRefusal } from '../../core/errors/api-error.ts'
import { pause } from '../../lib/pause.ts'
import { AUTH_COPY } from '../auth-copy.ts'
import { domainOfWebsite, nameOfDomain } from './addresses.ts'
import { NO_ERROR, type SignInState, type SignInStore } from './sign-in-state.ts'

const BRAND_READ_TIMEOUT_MS = 60_000

const NO_BRAND = {
  brand: null,
  brandId: null,
  reading: false,
  read: false,
  readFailed: false,
} satisfies Partial<SignInState>

/** Lets the server read the shop's website into a brand, and follows its progress. */
export function createWebsiteReading({ getState, setState }: SignInStore, onCreated: () => void) {
  /** Incremented with each reading, so that late answers to an earlier one are ignored. */
  let run = 0

  /** Shows an error only on the link step. Elsewhere the operator sees the failure on returning. */
  const told = (error: string) =>
    getState().step === 'link' ? ({ error, errorField: 'website' } as const) : {}

  const heldBrand = (id: string) =>
    useBrandsStore.getState().brands.find((brand) => brand.id === id)

  /** Settles when the reading has ended, has taken too long or was replaced by another one. */
  async function follow(brand: Brand, domain: string, own: number) {
    const elapsed = startTimer()
    let latest = brand
    while (!isBrandRead(latest) && elapsed() < BRAND_READ_TIMEOUT_MS) {
      await pause(BRANDS_POLL_MS)
      if (own !== run) return
      await useBrandsStore.getState().load({ force: true })
      if (own !== run) return
      latest = heldBrand(brand.id) ?? latest
    }
    const read = latest.analysisStatus === 'ready'
    setState(({ brandName }) => ({
      brand: latest,
      brandName: brandName || latest.name,
      reading: false,
      read,
      readFailed: !read,
      ...(!read && told(AUTH_COPY.link.failed(domain))),
    }))
    const outcome = isBrandRead(latest) ? latest.analysisStatus : 'timeout'
    track('link_read_finished', { outcome, duration_ms: elapsed() })
  }

  /** Forgets the brand that was made from the website, and removes it from the server. */
  function drop() {
    run += 1
    const { brand, brandId, brandName } = getState()
    const id = brand?.id ?? brandId
    setState({ ...NO_BRAND, ...(brandName === brand?.name && { brandName: '' }) })
    // A failure is ignored, since one brand too many does no harm.
    if (id)
      void useBrandsStore
        .getState()
        .remove(id)
        .catch(() => {})
  }

  return {
    drop,

    /** Stops polling. The server still finishes reading the website. */
    leave: () => {
      run += 1
    },

    async read() {
      const { website, brandName } = getState()
      const domain = domainOfWebsite(website)
      if (!domain) {
        setState(told(AUTH_COPY.link.invalid))
        return
      }
      drop()
      const own = ++run
      const link = brandLink(website)
      const name = brandName.trim() || nameOfDomain(domain)
      setState({ website: link, reading: true, ...NO_ERROR })
      const elapsed = startTimer()
      try {
        const brand = await useBrandsStore.getState().add({ name, link })
        if (own !== run) {
          void useBrandsStore
            .getState()
            .remove(brand.id)
            .catch(() => {})
          return
        }
        setState({ brand })
        onCreated()
        await follow(brand, domain, own)
      } catch (error) {
        if (own !== run) return
        const words = `${AUTH_COPY.link.failed(domain)} ${errorMessage(error, '')}`
        // Only a refusal counts as failed. After an outage, the next press tries again.
        setState({ reading: false, readFailed: isRefusal(error), ...told(words.trim()) })
        track('link_read_finished', { outcome: 'create_failed', duration_ms: elapsed() })
      }
    },

    /** Loads the brand of a stored record, which holds only its id, and follows its reading. */
    resume: async () => {
      const { brandId, brand, website } = getState()
      const domain = domainOfWebsite(website)
      if (!brandId || brand || !domain) return
      const own = ++run
      await useBrandsStore.getState().load()
      const found = heldBrand(brandId)
      if (own !== run || !found) return
      setState({ brand: found, reading: !isBrandRead(found) })
      await follow(found, domain, own)
    },
  }
}
