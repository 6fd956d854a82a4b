import type { MetaTree } from '@plivan/contract/records/meta-tree.ts'
import { unitWord } from '../../lib/words.ts'
import {
  adCard,
  adsInWords,
  adsSubject,
  type EngineOptions,
  lifetimeTotals,
  nameOf,
  type TreeEvaluation,
  wordsOf,
} from './card-parts.ts'
import { CARD_COPY, howOf } from './engine-copy.ts'
import type { SuggestionRule } from './suggestion.ts'

const COPY = CARD_COPY.duplicate

/** Proposes to copy the ads that beat the rest of their ad set, to test them at a larger scale. */
export function suggestDuplicate(
  { actions, adsets }: TreeEvaluation,
  tree: MetaTree,
  options: EngineOptions = {},
): SuggestionRule | undefined {
  const standouts = actions.flatMap((action) => (action.type === 'duplicate_ad' ? action : []))
  const [first] = standouts
  if (!first) return undefined

  const words = wordsOf(tree, options)
  const { source, top, winnerMin, target, multiplier } = words
  const totals = lifetimeTotals(standouts, words.money)
  const count = standouts.length
  const { adsetName } = first.creative
  return {
    id: 'sg-dup',
    view: {
      ...adCard(standouts, options),
      id: 'sg-dup',
      title: COPY.title(count, nameOf(first)),
      why: count === 1 ? COPY.whyOne(multiplier, adsetName, first.brief) : COPY.whyMany(multiplier),
      how: howOf(...COPY.how(source, top, winnerMin, target, multiplier)),
      num: totals.back,
      numSub: CARD_COPY.lifetimeReturn,
      stats: [
        [totals.back, CARD_COPY.lifetimeReturn],
        [String(totals.purchases), CARD_COPY.salesFor(totals.spend)],
        [String(count), unitWord('new ad', count)],
      ],
      does: COPY.does(count, adsetName, first.copyName, words.learning),
      verb: COPY.verb(count),
      tone: 'green',
      done: COPY.done(count, nameOf(first), first.copyName),
      toast: COPY.toast(count === 1 ? nameOf(first) : adsInWords(standouts)),
    },
    change: {
      kind: 'copy',
      steps: standouts.map(({ creative: { adId, adName, adsetId }, copyName }) => ({
        id: adId,
        name: adName,
        adsetId,
        copyName,
      })),
    },
    subject: adsSubject(standouts, adsets, options),
  }
}
