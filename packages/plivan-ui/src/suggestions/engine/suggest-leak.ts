import type { MetaTree } from '@plivan/contract/records/meta-tree.ts'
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

const COPY = CARD_COPY.leak

/** Proposes to pause the live ads that lose money. */
export function suggestLeak(
  { actions }: TreeEvaluation,
  tree: MetaTree,
  options: EngineOptions = {},
): SuggestionRule | undefined {
  const leaks = actions.flatMap((action) =>
    action.type === 'pause_ad' && (action.cause === 'close' || action.cause === 'hard_line')
      ? action
      : [],
  )
  const [first] = leaks
  if (!first) return undefined

  const words = wordsOf(tree, options)
  const { source, learning, fallback, ceiling, target, significance, money } = words
  const totals = lifetimeTotals(leaks, money)
  const count = leaks.length
  const alone = count === 1
  const countOf = (cause: (typeof leaks)[number]['cause']) =>
    leaks.filter((leak) => leak.cause === cause).length
  const [closed, dear] = [countOf('close'), countOf('hard_line')]
  const verdicts = [
    closed > 0 && COPY.verdicts.close(closed, alone, learning),
    dear > 0 && COPY.verdicts.hardLine(dear, alone, fallback),
  ].filter((verdict) => verdict !== false)

  return {
    id: 'sg-leak',
    view: {
      ...adCard(leaks, options),
      id: 'sg-leak',
      title: COPY.title(count, nameOf(first)),
      why: alone
        ? COPY.whyOne(verdicts[0] ?? '', totals.spend, totals.sales)
        : COPY.whyMany(count, verdicts),
      how: howOf(
        ...COPY.how(source, learning, significance, fallback),
        COPY.never(ceiling, target),
      ),
      ...(totals.purchases > 0
        ? { num: totals.back, numSub: CARD_COPY.lifetimeReturn }
        : { num: totals.spend, numSub: CARD_COPY.noSale }),
      stats: [
        [totals.spend, CARD_COPY.spent],
        [totals.revenue, COPY.cameBack],
        [String(totals.purchases), COPY.sales],
      ],
      does: [...COPY.does(count, first.creative.adsetName, totals.spend), CARD_COPY.nothingElse],
      verb: COPY.verb(count),
      tone: 'red',
      done: COPY.done(leaks.map(nameOf)),
      toast: COPY.toast(adsInWords(leaks)),
    },
    change: { kind: 'status', steps: switchSteps(leaks, 'paused') },
    subject: { kind: 'campaign' },
  }
}
