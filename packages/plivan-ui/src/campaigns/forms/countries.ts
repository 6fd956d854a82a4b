import type { AdSetView } from '../state/campaigns-data.ts'

export const META_COUNTRIES_MAX = 25
const META_COUNTRY_CODE = /^[A-Z]{2}$/

export interface CountryChoice {
  code: string
  /** The source of the suggestion. */
  from: 'campaign' | 'account' | 'brand'
}

/** `Intl` also has names for these codes, although they are not countries. */
const NO_COUNTRIES = new Set(['EU', 'EZ', 'QO', 'UN', 'XA', 'XB', 'ZZ'])
const regions = new Intl.DisplayNames('en', { type: 'region', fallback: 'none' })

/** Returns the standard code of a country, such as GB for UK, or undefined for an unknown code. */
export function parseCountryCode(text: string) {
  const code = text.trim().toUpperCase()
  if (!META_COUNTRY_CODE.test(code)) return undefined
  const { region } = new Intl.Locale(`und-${code}`)
  return region && regions.of(region) && !NO_COUNTRIES.has(region) ? region : undefined
}

/**
 * Suggests the campaign's countries first, then those of other ad sets and those in which the brand
 * sells.
 */
export function countryChoices(
  adSets: readonly Pick<AdSetView, 'campaignId' | 'targeting'>[],
  campaignId: string,
  markets: readonly string[],
): CountryChoice[] {
  const countriesOf = (inCampaign: boolean) =>
    adSets
      .filter((adSet) => (adSet.campaignId === campaignId) === inCampaign)
      .flatMap(({ targeting }) => targeting.countries)
  const found = new Map<string, CountryChoice>()
  const add = (codes: readonly string[], from: CountryChoice['from']) => {
    for (const typed of codes) {
      const code = parseCountryCode(typed)
      if (code && !found.has(code)) found.set(code, { code, from })
    }
  }
  add(countriesOf(true), 'campaign')
  add(countriesOf(false), 'account')
  add(markets, 'brand')
  return [...found.values()]
}
