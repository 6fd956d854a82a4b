import type { InsightsQuery } from '@plivan/contract/records/insights.ts'

export type QueryValue = string | number | boolean | null | undefined

/** Builds a query string. Leaves out absent, empty and false values, but not 0. */
export function queryString(params: Readonly<Record<string, QueryValue>>) {
  const query = new URLSearchParams()
  for (const [name, value] of Object.entries(params)) {
    if (value !== undefined && value !== null && value !== '' && value !== false) {
      query.append(name, String(value))
    }
  }
  return query.size > 0 ? `?${query}` : ''
}

/** Picks the fields that every request for ad numbers sends, in a fixed order. */
export const insightsFields = ({
  range,
  attribution,
  compare,
  campaign,
  account,
}: InsightsQuery) => ({ range, attribution, compare, campaign, account })

export const insightsQuery = (query: InsightsQuery) => queryString(insightsFields(query))

/** The server takes a missing `adsOnly` as true, so "false" must be written into the address. */
export const withExplicitAdsOnly = <Query extends { adsOnly?: boolean | undefined }>(
  query: Query,
) => ({
  ...query,
  adsOnly: query.adsOnly === undefined ? undefined : String(query.adsOnly),
})

/** Spread this into a request whose answer depends on the operator's local date. */
export function deviceTimeZone(): { timeZone?: string } {
  try {
    const { timeZone } = Intl.DateTimeFormat().resolvedOptions()
    return timeZone ? { timeZone } : {}
  } catch {
    return {}
  }
}
