import { type PublishAd, PublishAdSchema } from '@plivan/contract/records/meta-write.ts'
import { SetStateSchema } from '@plivan/contract/records/state.ts'
import { reloadTrees } from '../campaigns/entry/meta-tree.ts'
import { batchesKeyOf, CAMPAIGNS_STATE_KEY, PUBLISHED_KEYS } from '../campaigns/state/slot-keys.ts'
import { getStateStore } from '../core/slots/server-state.ts'
import { answer, installServer, refusal } from './stand-in-bridge.ts'

const METRICS = {
  spend: 0,
  impressions: 0,
  reach: 0,
  clicks: 0,
  purchases: 0,
  purchaseValue: 0,
  addToCarts: 0,
}
const LISTED = { status: 'active', metrics: METRICS, dailyBudget: 10 }
export const BATCHES_KEY = batchesKeyOf('s1') ?? ''

type Answer = ReturnType<typeof answer>

/** A server with one ad set, whose publish list has a row for each of these ids. */
export async function standInMeta(rowIds: readonly string[]) {
  const slots = new Map<string, unknown>()
  const ads: StandInAd[] = []
  const sent: PublishAd[] = []

  /** Creates the ad. Meta does this unless a test replaces `publish`. */
  const make = ({ name }: { name: string }) => {
    const id = `ad-${ads.length + 1}`
    ads.push({ id, name })
    return answer({ ok: true, dryRun: false, adId: id, creativeId: `c-${id}` })
  }

  const meta = {
    ads,
    /** Every ad that the page asked Meta to create. */
    sent,
    write: (key: string, value: unknown) => void slots.set(key, value),
    stored: (key: string) => slots.get(key),
    /** While true, the publish list is too large to be written. */
    isFull: false,
    /** While true, the links between creatives and ads cannot be written. */
    refusesLinks: false,
    /** Called right after each write, so that a test can act as another member. */
    onWritten: (_key: string) => {},
    /** Replaces the answer that lists the batches the member has dismissed. */
    marks: undefined as Promise<Answer> | undefined,
    /** Replaces the ad account's answer, so that a test can delay it. */
    account: undefined as Promise<Answer> | undefined,
    make,
    publish: (ad: PublishAd): Answer | Promise<Answer> => make(ad),
    /** Answers all other requests. */
    more: (_request: string): Answer | Promise<Answer> => refusal(404, 'NOT_FOUND'),
  }

  function slotsAnswer(method: string, key: string, body: unknown) {
    if (method === 'GET') {
      return answer({ entries: [...slots].map(([name, value]) => ({ key: name, value })) })
    }
    if (PUBLISHED_KEYS.includes(key) && meta.refusesLinks) return refusal(500, 'INTERNAL')
    if (key === CAMPAIGNS_STATE_KEY && meta.isFull) return refusal(413, 'PAYLOAD_TOO_LARGE')
    const { value } = SetStateSchema.parse(body)
    slots.set(key, value)
    meta.onWritten(key)
    return answer({ key, value })
  }

  slots.set(CAMPAIGNS_STATE_KEY, {
    pending: { items: rowIds.map(rowOf) },
    creatives: { items: rowIds.map(creativeOf) },
  })
  installServer((request, body) => {
    const [method = '', path = ''] = request.split(' ')
    if (path.includes('scope=user') && meta.marks) return meta.marks
    if (path.startsWith('/api/state')) {
      return slotsAnswer(method, decodeURIComponent(path.split('/').at(-1) ?? ''), body)
    }
    if (path.startsWith('/api/meta/campaigns')) return meta.account ?? answer(treeWith(ads))
    if (request !== 'POST /api/meta/ads') return meta.more(request)
    const ad = PublishAdSchema.parse(body)
    sent.push(ad)
    return meta.publish(ad)
  })
  await Promise.all([
    reloadTrees(),
    getStateStore().prefetch('org', [CAMPAIGNS_STATE_KEY, BATCHES_KEY]),
  ])
  return meta
}

const rowOf = (id: string) => ({
  id,
  adsetId: 's1',
  creativeId: `film-${id}`,
  name: `Ad ${id}`,
  headline: '',
  text: 'See https://old.example today.',
  link: 'https://fern.example/mug',
})

const creativeOf = (id: string) => ({
  id: `film-${id}`,
  title: id,
  media: { kind: 'video', src: null, url: `https://files.example/${id}.mp4`, version: 1 },
})

interface StandInAd {
  id: string
  name: string
  createdTime?: string
}

const treeWith = (ads: readonly StandInAd[]) => ({
  accountId: '1',
  currency: 'USD',
  timeZone: 'UTC',
  campaigns: [{ id: 'c1', name: 'Mugs', objective: 'OUTCOME_SALES', ...LISTED }],
  adsets: [
    {
      id: 's1',
      campaignId: 'c1',
      name: 'Home',
      effectiveStatus: 'ACTIVE',
      targeting: {},
      ...LISTED,
    },
  ],
  ads: ads.map((ad) => ({
    createdTime: new Date().toISOString(),
    ...ad,
    adsetId: 's1',
    campaignId: 'c1',
    creative: { link: 'https://fern.example/mug' },
    ...LISTED,
  })),
})
