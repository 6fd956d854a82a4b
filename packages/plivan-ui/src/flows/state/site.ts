import type { BrandProfile } from '@plivan/contract/records/brand.ts'
import { useQuery } from '@tanstack/react-query'
import { brandProfile } from '../../core/reads/brand-profile.ts'
import { createQuerySource, queryClient } from '../../core/reads/query-client.ts'

/** The shop's website, postal address and logo, and the sender name of its emails. */
const siteOf = (brand: BrandProfile | undefined) => ({
  site: brand?.website?.trim() || null,
  address: brand?.address?.trim() || null,
  shop: brand?.name?.trim() ?? '',
  logoUrl: brand?.logoUrl ?? null,
})

/** The brand profile, for `derive`. */
export const siteSource = createQuerySource(brandProfile)
export const siteNow = () => siteOf(siteSource.getState()?.data)

export const useSite = () => siteOf(useQuery(brandProfile, queryClient).data)
