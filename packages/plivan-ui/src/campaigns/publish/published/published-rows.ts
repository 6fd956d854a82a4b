import { DAY } from '../../../lib/times.ts'
import { plural } from '../../../lib/words.ts'
import type { AdView, CampaignsData } from '../../state/campaigns-data.ts'
import type { PublishBatch, PublishedAd } from '../../state/publish-batches.ts'

/** An ad in the "just published" section. */
export interface PublishedRow {
  key: string
  batch: PublishBatch
  entry: PublishedAd
  /** Null until the ad exists at Meta. */
  adId: string | null
  /** Undefined until the account has been read again. */
  ad: AdView | undefined
  /** Whether the ad is on. */
  live: boolean
  /** Whether the ad has been on before. If so, a pause was intended. */
  hasRun: boolean
  /** When the ad was first turned on, or published if it has never been on. */
  since: string
}

/** Returns the published ads, newest first. */
export function publishedRows(
  batches: readonly PublishBatch[],
  { ads, events }: Pick<CampaignsData, 'ads' | 'events'>,
): PublishedRow[] {
  const adOf = new Map(ads.map((ad) => [ad.id, ad]))
  // The events are sorted newest first, so the map keeps the time at which each ad was first
  // switched.
  const switched = new Map(events.map(({ adId, at }) => [adId, at]))
  return batches.flatMap((batch) =>
    batch.ads.toReversed().map((entry) => {
      const adId = (entry.status === 'done' && entry.adId) || null
      const ad = adId === null ? undefined : adOf.get(adId)
      const live = ad ? ad.isOn : entry.live === true
      const hasRun = adId !== null && (switched.has(adId) || (ad?.totals.spend ?? 0) > 0)
      const since = switched.get(adId ?? '') ?? batch.at
      return { key: `${batch.id}:${entry.id}`, batch, entry, adId, ad, live, hasRun, since }
    }),
  )
}

/**
 * Leaves out ads that were first turned on more than a day ago. They remain in the ad set's table
 * of ads.
 */
export const stillNew = (rows: readonly PublishedRow[], now: number) =>
  rows.filter(({ since, hasRun }) => !hasRun || now - Date.parse(since) < DAY)

/**
 * Summarises the outcome: "3 ads published. 1 on, 2 paused." `waiting` is the number of ads that
 * wait for their turn. `idle` says why ads that are on do not spend anything yet.
 */
export function publishedLine(rows: readonly PublishedRow[], waiting = 0, idle = '') {
  const count = (status: PublishedAd['status']) =>
    rows.filter(({ entry }) => entry.status === status).length
  const [done, failed] = [count('done'), count('failed')]
  const publishing = count('publishing') + waiting
  const on = rows.filter(({ entry, live }) => entry.status === 'done' && live).length
  const areNew = rows.every(({ hasRun }) => !hasRun)
  return [
    done > 0 && (on === 0 && areNew ? newWords(done) : doneWords(done, on, idle)),
    publishing > 0 &&
      (done > 0
        ? `${publishing} still publishing.`
        : `Publishing ${plural(publishing, 'ad')}. A video can take a minute or two.`),
    failed > 0 &&
      (done > 0 || publishing > 0
        ? `${failed} could not be published.`
        : `${plural(failed, 'ad')} could not be published. See why below.`),
  ]
    .filter(Boolean)
    .join(' ')
}

function newWords(done: number) {
  const next = done === 1 ? 'Turn it on below.' : 'Turn them on below, or all at once.'
  return `${plural(done, 'ad')} published (paused). ${next}`
}

function doneWords(done: number, on: number, idle: string) {
  if (on < done) return `${plural(done, 'ad')} published. ${on} on, ${done - on} paused.`
  const next = idle || 'Meta applies it within minutes.'
  return `${done === 1 ? 'It is on.' : `All ${done} are on.`} ${next}`
}
