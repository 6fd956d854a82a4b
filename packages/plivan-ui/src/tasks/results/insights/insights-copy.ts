import { inCurrency } from '../../../lib/affixes.ts'
import { num } from '../../../lib/figures.ts'
import { plural } from '../../../lib/words.ts'

const METRICS: Partial<Record<string, string>> = {
  purchases: 'Purchases',
  cost_per_purchase: 'Cost per purchase',
  roas: 'ROAS',
  spend: 'Spent',
  purchase_value: 'Sales',
  ctr: 'Click rate',
  clicks: 'Clicks',
  impressions: 'Views',
  frequency: 'Frequency',
  cpc: 'Per click',
  cpm: 'Per 1,000 views',
}

/** A label within a sentence: "spent (CHF)". "ROAS" keeps its capitals. */
const inSentence = (label: string) =>
  label.replace(/^[A-Z](?![A-Z])/, (letter) => letter.toLowerCase())

/** The texts of an answer about the account's ads. */
export const INSIGHTS_COPY = {
  bars: 'Cost per purchase, the cheapest first',
  table: 'Ads with their figures',
  /** An unknown figure keeps the name that the service sends. */
  metric: (name: string) => METRICS[name] ?? name,
  /** The label names the currency, because the amounts have no currency sign: "Spent (€)". */
  amount: (label: string, currency: string) => `${label} (${inCurrency('', currency).trim()})`,
  summary: (shown: number, considered: number, metric: string, since: string, until: string) =>
    [
      considered > shown
        ? `The best ${num(shown)} of ${plural(considered, 'ad')}`
        : plural(shown, 'ad'),
      `by ${inSentence(metric)}`,
      `${since} to ${until}`,
    ].join(' · '),
  all: (ads: number) => `Show all ${num(ads)}`,
  fewer: (ads: number) => `Show the first ${num(ads)}`,
  noAds: 'No ad ran in this period.',
  rank: '#',
  ad: 'Ad',
  media: 'Kind',
  openThumbnail: (name: string) => `Open the picture of ${name}`,
  openPermalink: 'On Facebook',
  openInstagram: 'On Instagram',

  /** For the charts that are saved to the data board. */
  charts: {
    byAd: (metric: string) => `${metric} by ad`,
    top: (ad: string, value: string) => `Highest: ${ad}, ${value}`,
    table: (ads: number, metric: string | null) =>
      metric ? `${plural(ads, 'ad')} by ${inSentence(metric)}` : plural(ads, 'ad'),
    period: (ads: number, since: string, until: string) =>
      [`Out of ${plural(ads, 'ad')}`, since && until && `${since} to ${until}`]
        .filter(Boolean)
        .join(' · '),
  },
  save: {
    action: 'Save to Data',
    saved: 'In Data',
    open: 'Open Data',
    from: (number: number) => `From chat ${number}`,
    done: (title: string) => `The charts of “${title}” are in Data`,
    untitled: 'Untitled chat',
    notSaved: (reason: string) => `The charts are not in Data. ${reason}`,
    nothing: 'There is nothing to chart in this answer.',
  },
}
