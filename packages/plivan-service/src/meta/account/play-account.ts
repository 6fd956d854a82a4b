import type { Ad, AdSet, Campaign, PastChange } from './account-change.ts'

export const HOUR_MS = 60 * 60_000

/** The share of a day's spend in each hour: little at night, most in the evening. */
const HOUR_SHARES = [2, 1, 1, 1, 1, 2, 3, 4, 4, 4, 4, 5, 5, 4, 4, 4, 5, 5, 6, 8, 9, 8, 6, 4].map(
  (percent) => percent / 100,
)

type Switched<Entity> = Entity & { on: boolean; createdAt: string }

export type PlayedCampaign = Switched<Campaign> & {
  /** When Meta last began to learn where to show the ads. */
  learnsSince: string
  updatedAt: string
}

/** The state of an ad account at one time, with everything that its ads have spent until then. */
export interface PlayedAccount {
  /** When the account was created. Its hours are counted from this time. */
  origin: number
  changedAt: number
  hours: number
  campaigns: Map<string, PlayedCampaign>
  adSets: Map<string, Switched<AdSet>>
  ads: Map<string, Switched<Ad>>
  /** The cents that each ad spent in each hour, including deleted ads. */
  spend: Map<string, Float64Array>
  spentCents: number
  spendCap: number | null
}

/** Replays all changes of an account and simulates the spend of its ads until `until`. */
export function playAccount(changes: PastChange[], until: number): PlayedAccount {
  const [first] = changes
  const origin = first ? Date.parse(first.createdAt) : until
  const account: PlayedAccount = {
    origin,
    changedAt: origin,
    hours: Math.max(Math.ceil((until - origin) / HOUR_MS), 0),
    campaigns: new Map(),
    adSets: new Map(),
    ads: new Map(),
    spend: new Map(),
    spentCents: 0,
    spendCap: null,
  }
  for (const change of changes) {
    const at = Date.parse(change.createdAt)
    deliver(account, account.changedAt, Math.min(at, until))
    apply(account, change)
    account.changedAt = at
  }
  deliver(account, account.changedAt, until)
  return account
}

export const isDelivering = (account: PlayedAccount, { adsetId, on }: Switched<Ad>) => {
  const adSet = account.adSets.get(adsetId)
  return on && adSet !== undefined && isAdSetDelivering(account, adSet)
}

export const isAdSetDelivering = (account: PlayedAccount, { campaignId, on }: Switched<AdSet>) =>
  on && account.campaigns.get(campaignId)?.on === true

function apply(account: PlayedAccount, { event, createdAt }: PastChange) {
  const { campaigns, adSets, ads } = account
  switch (event.kind) {
    case 'campaign': {
      const { id, startTime: learnsSince = createdAt } = event.campaign
      const times = { createdAt, updatedAt: createdAt, learnsSince }
      campaigns.set(id, { ...event.campaign, on: true, ...times })
      return
    }
    case 'ad-set':
      adSets.set(event.adSet.id, { ...event.adSet, on: true, createdAt })
      return
    case 'ad':
      ads.set(event.ad.id, { ...event.ad, on: false, createdAt })
      return
    case 'switch':
      for (const id of event.ids) {
        const entity = campaigns.get(id) ?? adSets.get(id) ?? ads.get(id)
        if (entity) entity.on = event.on
        if (entity && 'updatedAt' in entity) entity.updatedAt = createdAt
      }
      return
    case 'budget': {
      const holder = campaigns.get(event.holderId) ?? adSets.get(event.holderId)
      if (!holder) return
      holder.dailyBudget = event.dailyBudget
      if ('updatedAt' in holder) holder.updatedAt = createdAt
      const campaign = campaigns.get('campaignId' in holder ? holder.campaignId : holder.id)
      if (campaign) campaign.learnsSince = createdAt
      return
    }
    case 'rename':
      for (const id of event.ids) {
        const ad = ads.get(id)
        if (ad) ad.name = event.name
      }
      return
    case 'delete':
      for (const id of event.ids) ads.delete(id)
      return
    case 'spend-cap':
      account.spendCap = event.cents
  }
}

/** Whether the campaign has begun and has not ended yet. */
export const isInTime = ({ startTime, stopTime }: Campaign, at: number) =>
  !(startTime && at < Date.parse(startTime)) && !(stopTime && at >= Date.parse(stopTime))

/** Returns the first scheduled start or end of a campaign between two times. */
const nextTurn = ({ campaigns }: PlayedAccount, from: number, to: number) =>
  [...campaigns.values()]
    .flatMap(({ startTime, stopTime }) => [startTime, stopTime])
    .flatMap((time) => (time ? Date.parse(time) : []))
    .filter((time) => time > from && time < to)
    .sort((a, b) => a - b)[0]

/** Distributes the budgets over the running ads for a period without changes. */
function deliver(account: PlayedAccount, from: number, to: number) {
  if (from >= to) return
  const turn = nextTurn(account, from, to)
  if (turn !== undefined) {
    deliver(account, from, turn)
    deliver(account, turn, to)
    return
  }
  const shares = sharesOfBudgets(account, from)
  const lastHour = Math.ceil((to - account.origin) / HOUR_MS)
  for (let hour = Math.floor((from - account.origin) / HOUR_MS); hour < lastHour; hour += 1) {
    const begin = account.origin + hour * HOUR_MS
    const portion = (Math.min(to, begin + HOUR_MS) - Math.max(from, begin)) / HOUR_MS
    const ofTheDay = portion * (HOUR_SHARES[hour % 24] ?? 0)
    if (account.spentCents >= (account.spendCap ?? Infinity)) return
    for (const { spend, dailyCents } of shares) {
      spend[hour] = (spend[hour] ?? 0) + dailyCents * ofTheDay
      account.spentCents += dailyCents * ofTheDay
    }
  }
}

/** Returns each running ad's daily share of its budget. Ads with more clicks get more. */
function sharesOfBudgets(account: PlayedAccount, at: number) {
  const running = new Map<string, Switched<Ad>[]>()
  for (const ad of account.ads.values()) {
    if (!isDelivering(account, ad)) continue
    const { id, campaignId } = account.adSets.get(ad.adsetId) ?? { id: '', campaignId: '' }
    const campaign = account.campaigns.get(campaignId)
    if (!campaign || !isInTime(campaign, at)) continue
    const holder = campaign.dailyBudget === null ? id : campaignId
    running.set(holder, [...(running.get(holder) ?? []), ad])
  }
  return [...running].flatMap(([holder, ads]) => {
    const { dailyBudget } = account.campaigns.get(holder) ?? account.adSets.get(holder) ?? {}
    const weights = ads.map(({ appeal }) => appeal.clickRate ** 2)
    const whole = weights.reduce((sum, weight) => sum + weight, 0)
    return ads.map((ad, at) => ({
      spend: spendOf(account, ad.id),
      dailyCents: ((dailyBudget ?? 0) * (weights[at] ?? 0)) / whole,
    }))
  })
}

function spendOf({ spend, hours }: PlayedAccount, adId: string) {
  const known = spend.get(adId) ?? new Float64Array(hours)
  spend.set(adId, known)
  return known
}
