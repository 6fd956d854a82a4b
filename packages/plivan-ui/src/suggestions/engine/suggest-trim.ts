import type { MetaTree } from '@plivan/contract/records/meta-tree.ts'
import { unitWord } from '../../lib/words.ts'
import {
  adCard,
  adsInWords,
  type EngineOptions,
  lifetimeTotals,
  nameOf,
  switchSteps,
  type TreeEvaluation,
  wordsOf,
} from './card-parts.ts'
import { CARD_COPY, howOf } from './engine-copy.ts'
import type { SuggestionRule } from './suggestion.ts'

const COPY = CARD_COPY.trim

/** Proposes to pause the weakest ads of ad sets that run more ads than their budget supports. */
export function suggestTrim(
  { actions }: TreeEvaluation,
  tree: MetaTree,
  options: EngineOptions = {},
): SuggestionRule | undefined {
  const weakest = actions.flatMap((action) =>
    action.type === 'pause_ad' && action.cause === 'trim' ? action : [],
  )
  const [first] = weakest
  if (!first) return undefined

  const { money, source, maximums, learning } = wordsOf(tree, options)
  const totals = lifetimeTotals(weakest, money)
  const count = weakest.length
  const sets = [...new Set(weakest.map(({ creative }) => creative.adsetName))]
  return {
    id: 'sg-trim',
    view: {
      ...adCard(weakest, options),
      id: 'sg-trim',
      title: COPY.title(sets, count),
      why: COPY.why(sets, count, totals.spend, totals.sales),
      how: howOf(...COPY.how(source, maximums, learning)),
      ...(totals.purchases > 0
        ? { num: totals.back, numSub: CARD_COPY.lifetimeReturn }
        : { num: totals.spend, numSub: CARD_COPY.noSale }),
      stats: [
        [totals.spend, CARD_COPY.spent],
        [String(totals.purchases), CARD_COPY.leak.sales],
        [String(count), unitWord('ad', count)],
      ],
      does: [...COPY.does(sets, count), CARD_COPY.nothingElse],
      verb: COPY.verb(count),
      tone: 'amber',
      done: COPY.done(count, nameOf(first)),
      toast: COPY.toast(adsInWords(weakest)),
    },
    change: { kind: 'status', steps: switchSteps(weakest, 'paused') },
    subject: { kind: 'campaign' },
  }
}
