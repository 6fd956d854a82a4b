import type { ActionResult } from '../../core/actions/action-result.ts'
import { ROUTES } from '../../core/routes.ts'
import { findFlow, isFlowLive } from '../../flows/entry/snapshot.ts'
import { money2, moneyText } from '../../lib/figures.ts'
import { campaignShowsCreative, shortName } from '../campaigns/about-ads.ts'
import {
  adById,
  adSetsOfCampaign,
  campaignById,
  groupOfCampaign,
  type MockAccount,
} from '../campaigns/campaigns-store.ts'
import { attach } from '../campaigns/publishing.ts'
import { setBudget } from '../campaigns/set-budget.ts'
import { setCampaignLive } from '../campaigns/switch-ads.ts'
import { turnOn } from '../retargeting/flow-changes.ts'
import {
  drawing,
  example,
  perfOf,
  type SuggestionContext,
  type SuggestionDefinition,
} from './definition.ts'

const pageOf = (account: MockAccount, campaignId: string) =>
  ROUTES.campaign(groupOfCampaign(account, campaignId)?.id ?? '', campaignId)

/** The function that undoes a change, or undefined if none was made. */
const wayBack = (result: ActionResult) => (result.ok ? () => void result.undo?.() : undefined)

export const TURN_ON_FLOW: SuggestionDefinition = {
  id: 'sg-back',
  get({ retargeting }) {
    const flow = findFlow(retargeting, 'rt-back')
    if (flow && isFlowLive(retargeting, flow)) return undefined
    const waiting = String(flow?.waiting || 41)
    const estimate = `≈ ${moneyText(flow?.est || 720)}`
    return {
      title: 'Turn on Back in stock for the Sunset Wall Mosaic',
      why: `${waiting} people are waiting · it was restocked yesterday`,
      num: waiting,
      numSub: 'people waiting',
      stats: [
        [waiting, 'people waiting'],
        [estimate, 'in sales'],
        ['6.7 in 100', 'buy from this email'],
      ],
      does: [
        `One email goes out today to the ${waiting} people`,
        'Nothing else is sent',
        'Undo turns it off again',
      ],
      verb: 'Turn on',
      tone: 'amber',
      art: 'sunset',
      kind: 'Flow',
      where: ROUTES.flow('rt-back'),
      whereLabel: 'Open the flow',
      done: `Back in stock is on. The email goes to ${waiting} people today.`,
      toast: `Back in stock is on · ${waiting} people get it today`,
    }
  },
  pics: (_, { art }) => [drawing(art, '')],
  act: () => wayBack(turnOn('rt-back', true)),
}

const RAISED = 18

export const RAISE_BUDGET: SuggestionDefinition = {
  id: 'sg-budget',
  get({ campaigns }) {
    const campaign = campaignById(campaigns, 'cp-1')
    if (!campaign || campaign.budget >= RAISED) return undefined
    const { name, budget, cpo } = campaign
    const cost = money2(cpo)
    return {
      title: `Raise “${name}” to $${RAISED} a day`,
      why: `It ran out by 4 pm on 5 of the last 7 days · ${cost} a sale`,
      num: '5 of 7',
      numSub: 'days it ran out early',
      stats: [
        [`$${budget} → $${RAISED}`, 'a day'],
        [cost, 'a sale'],
        ['≈ 6', 'more sales a week'],
      ],
      does: [
        `Raises the daily budget from $${budget} to $${RAISED}`,
        'About $42 more a week',
        `Undo puts it back to $${budget}`,
      ],
      verb: `Raise to $${RAISED}`,
      tone: '',
      art: 'pet',
      kind: 'Budget',
      where: pageOf(campaigns, campaign.id),
      whereLabel: 'Open the campaign',
      done: `${name} now spends up to $${RAISED} a day.`,
      toast: `${name} · $${RAISED} a day`,
    }
  },
  pics: () => [example('unboxing', 'Pet lovers · Reels')],
  act: () => wayBack(setBudget('cp-1', RAISED)),
}

export const ADD_UNBOXING: SuggestionDefinition = {
  id: 'sg-gift',
  get(context) {
    const { campaigns } = context
    const campaign = campaignById(campaigns, 'cp-2')
    const perf = perfOf(context, 'c-1')
    if (!campaign || !perf || campaignShowsCreative(campaigns, campaign.id, 'c-1')) return undefined
    const cost = money2(perf.cpo ?? 0)
    const own = money2(campaign.cpo)
    const place = adSetsOfCampaign(campaigns, campaign.id)[0]?.name ?? 'Gift season'
    return {
      title: 'Add the unboxing reel to Gift season',
      why: `It sells at ${cost} a sale · Gift season pays ${own} with pictures alone`,
      num: cost,
      numSub: 'a sale with the unboxing reel',
      stats: [
        [cost, 'a sale with the reel'],
        [own, 'a sale in Gift season'],
        ['0', 'videos in it so far'],
      ],
      does: [
        `Publishes the reel in ${place}, paused`,
        'It spends nothing until you turn it on',
        'Undo takes it out again',
      ],
      verb: 'Add it',
      tone: '',
      art: 'pet',
      ex: 'unboxing',
      kind: 'Campaign',
      where: pageOf(campaigns, campaign.id),
      whereLabel: 'Open Gift season',
      done: 'Added Pet Portrait · unboxing to Gift season, paused.',
      toast: 'Added to Gift season · paused until you turn it on',
    }
  },
  pics: () => [example('unboxing', 'Pet Portrait · unboxing'), drawing('coaster', 'Gift season')],
  act: () => wayBack(attach('c-1', 'cp-2')),
}

export const ADD_LOVE_LETTERS: SuggestionDefinition = {
  id: 'sg-love',
  get(context) {
    const { campaigns } = context
    const campaign = campaignById(campaigns, 'cp-1')
    const ad = adById(campaigns, 'ad-1')
    const perf = perfOf(context, 'c-1')
    if (!campaign || !ad || !perf || campaignShowsCreative(campaigns, campaign.id, 'c-2'))
      return undefined
    const seen = `${ad.freq}×`
    const cost = money2(perf.cpo ?? 0)
    const place = shortName(ad).split(' · ')[1] ?? campaign.name
    return {
      title: 'Add the love letters reel next to the unboxing',
      why: `People have seen the unboxing ${seen} · clicks fell 30% this week`,
      num: seen,
      numSub: 'how often people saw the unboxing',
      stats: [
        [seen, 'seen by each person'],
        ['−30%', 'clicks this week'],
        [cost, 'a sale with the unboxing'],
      ],
      does: [
        `Publishes the reel in ${place}, paused`,
        'The unboxing goes on as it is',
        'Undo takes it out again',
      ],
      verb: 'Add it',
      tone: '',
      art: 'pet',
      ex: 'valentines',
      kind: 'Campaign',
      where: pageOf(campaigns, campaign.id),
      whereLabel: 'Open Pet lovers',
      done: `Added Pet Portrait · love letters to ${campaign.name}, paused.`,
      toast: `Added to ${campaign.name} · paused until you turn it on`,
    }
  },
  pics: () => [
    example('valentines', 'Pet Portrait · love letters'),
    example('unboxing', 'Pet Portrait · unboxing'),
  ],
  act: () => wayBack(attach('c-2', 'cp-1')),
}

export const RESUME_CAMPAIGN: SuggestionDefinition = {
  id: 'sg-kit',
  get({ campaigns }: SuggestionContext) {
    const campaign = campaignById(campaigns, 'cp-3')
    if (campaign?.status !== 'paused') return undefined
    const { orders, roas, budget, cpo, note } = campaign
    const day = /^Paused ([A-Z][a-z]{2} \d+)/.exec(note)?.[1]
    const back = `${roas}×`
    return {
      title: 'Turn the Starter Kit campaign back on',
      why: `${orders} sales at ${back} before it was paused${day ? ` on ${day}` : ''} · Black Friday is its season`,
      num: back,
      numSub: 'back for each dollar',
      stats: [
        [String(orders), 'sales while it ran'],
        [back, 'back for each dollar'],
        [money2(cpo), 'a sale'],
      ],
      does: [
        `Turns it back on at $${budget} a day`,
        'Meta re-learns for about 3 days',
        'Undo pauses it again',
      ],
      verb: 'Turn back on',
      tone: '',
      art: 'kit',
      kind: 'Campaign',
      where: pageOf(campaigns, campaign.id),
      whereLabel: 'Open the campaign',
      done: `Starter Kit · how-to is back on at $${budget} a day.`,
      toast: `Starter Kit · how-to is back on · $${budget} a day`,
    }
  },
  pics: () => [drawing('kit', 'Starter Kit · how-to')],
  act: () => wayBack(setCampaignLive('cp-3', true, 'Turned back on today')),
}
