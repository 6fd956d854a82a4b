import type { MetaAd, MetaTree } from '@plivan/contract/records/meta-tree.ts'
import { roundToPayable } from '../../lib/figures.ts'
import { unitWord } from '../../lib/words.ts'
import {
  adPictureUrl,
  type EngineOptions,
  type EvaluatedAction,
  pictureOf,
  type TreeEvaluation,
  wordsOf,
} from './card-parts.ts'
import type { BudgetStep } from './change.ts'
import { CARD_COPY, howOf } from './engine-copy.ts'
import { actLimitOf } from './levels.ts'
import { MID_TIER } from './slot-tiers.ts'
import { isLiveAd } from './snapshots.ts'
import type { SuggestionItem, SuggestionPicture, SuggestionRule } from './suggestion.ts'

const COPY = CARD_COPY.budget
const PICTURES_MAX = 3

type Cut = Extract<EvaluatedAction, { type: 'update_budget' }>

/** Proposes lower budgets for ad sets whose last winners are fading. */
export function suggestBudget(
  { actions }: TreeEvaluation,
  tree: MetaTree,
  options: EngineOptions = {},
): SuggestionRule | undefined {
  const cuts = actions.flatMap((action) => (action.type === 'update_budget' ? action : []))
  const steps = stepsOf(cuts, tree)
  const [cut] = cuts
  const [step] = steps
  if (!cut || !step) return undefined

  const { money, tierMoney, source, learning, fallback, material } = wordsOf(tree, options)
  const sumOf = (end: 'from' | 'to') =>
    roundToPayable(
      steps.reduce((sum, one) => sum + one[end], 0),
      tree.currency,
    )
  const limit = actLimitOf(options.thresholds)
  const subject = { kind: 'budget', from: sumOf('from'), to: sumOf('to'), limit } as const
  const [from, to] = [money(subject.from), money(subject.to)]
  const week = money(Math.round((subject.from - subject.to) * 7))
  const count = cuts.length
  const { campaignId, adsetName } = cut.adset
  const { campaignRoute } = options

  return {
    id: 'sg-budget',
    view: {
      id: 'sg-budget',
      title: COPY.title(count, step.name, to),
      why: count === 1 ? COPY.whyOne(adsetName, cut.brief) : COPY.whyMany,
      how: howOf(
        ...COPY.how(source, learning, fallback),
        COPY.downTo(tierMoney(MID_TIER.to), tierMoney(MID_TIER.from - 1), material),
      ),
      num: `${from} → ${to}`,
      numSub: COPY.aDay,
      stats: [
        [`${from} → ${to}`, COPY.aDay],
        [`≈ ${week}`, COPY.lessAWeek],
        [String(count), unitWord('ad set', count)],
      ],
      does: COPY.does(from, to, week),
      verb: COPY.verb(to),
      tone: 'amber',
      kind: 'Budget',
      art: 'plivan',
      ...(campaignRoute && { where: campaignRoute(campaignId), whereLabel: COPY.where }),
      direct: true,
      dismissing: false,
      done: COPY.done(count, step.name, to),
      toast: COPY.toast(count, step.name, to),
      items: cuts.map(({ adset, brief, reason }): SuggestionItem => ({
        id: adset.campaignBudget ? adset.campaignId : adset.adsetId,
        name: adset.adsetName,
        reason: `${brief} · ${reason}`,
        ...(campaignRoute && { where: campaignRoute(adset.campaignId) }),
      })),
      pics: cuts.slice(0, PICTURES_MAX).map(({ adset }) => pictureOfSet(adset, tree.ads)),
    },
    change: { kind: 'budget', steps },
    subject,
    campaignId,
  }
}

/** Ad sets that share their campaign's budget lower it together, in one step. */
function stepsOf(cuts: readonly Cut[], { campaigns, currency }: MetaTree): BudgetStep[] {
  const own: BudgetStep[] = []
  const shared = new Map<string, BudgetStep>()
  for (const { adset, currentDailyBudget: from, newDailyBudget: to } of cuts) {
    if (!adset.campaignBudget) {
      own.push({ id: adset.adsetId, name: adset.adsetName, from, to: roundToPayable(to, currency) })
      continue
    }
    const campaign = campaigns.find(({ id }) => id === adset.campaignId)
    if (!campaign?.dailyBudget || from <= 0) continue
    const { id, name, dailyBudget } = campaign
    const before = shared.get(id) ?? { id, name, from: dailyBudget, to: dailyBudget }
    shared.set(id, { ...before, to: before.to - (from - to) })
  }
  return [
    ...own,
    ...[...shared.values()].map((one) => ({
      ...one,
      to: roundToPayable(Math.max(one.to, 0), currency),
    })),
  ]
}

/** Prefers the picture of a live ad, but falls back to that of any ad in the ad set. */
function pictureOfSet(
  { adsetId, adsetName }: Cut['adset'],
  ads: readonly MetaAd[],
): SuggestionPicture {
  const pictured = ads.filter((ad) => ad.adsetId === adsetId && adPictureUrl(ad))
  const ad = pictured.find(isLiveAd) ?? pictured[0]
  return ad ? pictureOf(ad, adsetName) : { cap: adsetName }
}
