import { ROUTES } from '../../core/routes.ts'
import { money2, moneyText, usdShort } from '../../lib/figures.ts'
import { plural } from '../../lib/words.ts'
import { leakersOf, shortName, winnersOf } from '../campaigns/about-ads.ts'
import { adSetById, type MockAccount } from '../campaigns/campaigns-store.ts'
import { setAdStatus } from '../campaigns/switch-ads.ts'
import type { MockAd } from '../shop/ads.ts'
import { drawing, type Stat, type SuggestionDefinition } from './definition.ts'

const REVIEW = { where: ROUTES.campaignsReview, whereLabel: 'Open Creative suggestions' }

const creativeOf = ({ creatives }: MockAccount, { creativeId }: MockAd) =>
  creatives.find(({ id }) => id === creativeId)

const pictureOf = (account: MockAccount, ad: MockAd) =>
  drawing(creativeOf(account, ad)?.art ?? '', shortName(ad))

/** Turns ads on or off. Returns the function that undoes it. */
function switchAll(ads: readonly { ad: MockAd }[], to: MockAd['status']) {
  if (ads.length === 0) return undefined
  const ids = ads.map(({ ad }) => ad.id)
  setAdStatus(ids, to)
  return () => setAdStatus(ids, to === 'on' ? 'off' : 'on')
}

export const PAUSE_LOSERS: SuggestionDefinition = {
  id: 'sg-leak',
  get({ campaigns }) {
    const leakers = leakersOf(campaigns)
    const [first] = leakers
    if (!first) return undefined
    const count = leakers.length
    const names = leakers.map(({ ad }) => shortName(ad))
    const line = moneyText(campaigns.thresholds.leaker)
    const sum = (field: 'spend' | 'orders') =>
      leakers.reduce((total, { ad }) => total + ad[field], 0)
    const costs = leakers.map(({ cost }, at) => `${names[at]} at ${usdShort(cost)}`)
    const all = count === 2 ? 'both' : `all ${count}`
    return {
      title:
        count === 1
          ? `Pause “${names[0]}”: it loses money`
          : `Pause the ${count} ads that lose money`,
      why: `${costs.join(' and ')} a sale, over your ${line} line`,
      num: usdShort(sum('spend') / sum('orders')),
      numSub: `a sale · your line is ${line}`,
      stats: [
        ...leakers
          .slice(0, 2)
          .map(({ cost }, at): Stat => [usdShort(cost), `${names[at]} · a sale`]),
        [line, 'your line for a sale'],
      ],
      does: [
        `Pauses ${count === 1 ? 'it' : all} on Meta, within minutes`,
        `${moneyText(sum('spend'))} a month stops going to ${count === 1 ? 'it' : 'them'}`,
        'Nothing else changes',
      ],
      verb: `Pause ${count === 1 ? 'it' : all}`,
      tone: 'red',
      art: creativeOf(campaigns, first.ad)?.art ?? '',
      kind: 'Ads',
      ...REVIEW,
      done: `Paused ${names.join(' and ')}. Meta applies it within minutes.`,
      toast: `Paused ${plural(count, 'ad')} · Meta applies it within minutes`,
    }
  },
  pics: ({ campaigns }) => leakersOf(campaigns).map(({ ad }) => pictureOf(campaigns, ad)),
  act: ({ campaigns }) => switchAll(leakersOf(campaigns), 'off'),
}

export const RESUME_WINNER: SuggestionDefinition = {
  id: 'sg-win',
  get({ campaigns }) {
    const [first] = winnersOf(campaigns)
    if (!first) return undefined
    const { ad } = first
    const name = shortName(ad)
    const cost = money2(first.cost)
    const line = moneyText(campaigns.thresholds.winner)
    const paused = (ad.paused?.split(' · ')[0] ?? 'paused').replace(/^P/, 'p')
    const adSet = adSetById(campaigns, ad.adsetId)
    return {
      title: `Turn “${name}” back on`,
      why: `${cost} a sale while it ran, under your ${line} line · ${paused}`,
      num: cost,
      numSub: 'a sale while it ran',
      stats: [
        [cost, 'a sale while it ran'],
        [String(ad.orders), `sales for ${moneyText(ad.spend)}`],
        [line, 'your line for a winner'],
      ],
      does: [
        `Turns it back on${adSet ? ` in ${adSet.name}` : ''}. The budget stays as it is`,
        'Meta re-learns for about 3 days',
        'Undo pauses it again',
      ],
      verb: 'Turn on',
      tone: 'green',
      art: creativeOf(campaigns, ad)?.art ?? '',
      kind: 'Ads',
      ...REVIEW,
      done: `Turned ${name} back on. Watch it for 3 days.`,
      toast: `Turned on ${name}`,
    }
  },
  pics: ({ campaigns }) => winnersOf(campaigns).map(({ ad }) => pictureOf(campaigns, ad)),
  act: ({ campaigns }) => switchAll(winnersOf(campaigns), 'on'),
}
