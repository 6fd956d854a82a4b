import type { InsightsQuery } from '@plivan/contract/records/insights.ts'

export type QueryValue = string | number | boolean | null | undefined

/** The query part of an address. What is absent, empty or false is left out; 0 stays. */
export function queryString(params: Readonly<Record<string, QueryValue>>) {
  const query = new URLSearchParams()
  for (const [name, value] of Object.entries(params)) {
    if (value !== undefined && value !== null && value !== '' && value !== false) {
      query.append(name, String(value))
    }
  }
  return query.size > 0 ? `?${query}` : ''
}

/** The fields that every question about the ad numbers sends, in their order. */
export const insightsFields = ({
  range,
  attribution,
  compare,
  campaign,
  account,
}: InsightsQuery) => ({ range, attribution, compare, campaign, account })

export const insightsQuery = (query: InsightsQuery) => queryString(insightsFields(query))

/** Left out, `adsOnly` means true, so its "false" has to stand in the address. */
export const withAdsOnly = <Query extends { adsOnly?: boolean | undefined }>(query: Query) => ({
  ...query,
  adsOnly: query.adsOnly === undefined ? undefined : String(query.adsOnly),
})

/** Spread into a body whose answer depends on the operator's day. */
export function deviceTimeZone(): { timeZone?: string } {
  try {
    const { timeZone } = Intl.DateTimeFormat().resolvedOptions()
    return timeZone ? { timeZone } : {}
  } catch {
    return {}
  }
}
