import type { AdSetView } from '../state/campaigns-data.ts'

export const META_COUNTRIES_MAX = 25
const META_COUNTRY_CODE = /^[A-Z]{2}$/

export interface CountryChoice {
  code: string
  /** Where it is known from. */
  from: 'campaign' | 'account' | 'brand'
}

export function parseCountryCode(text: string) {
  const code = text.trim().toUpperCase()
  return META_COUNTRY_CODE.test(code) ? code : undefined
}

/** The countries that the shop knows: those of the campaign first, then of other ad sets. */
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
