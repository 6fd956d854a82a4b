import type { MetaTree } from '@plivan/contract/records/meta-tree.ts'
import { unitWord } from '../../lib/words.ts'
import {
  type AdAction,
  adCard,
  adsInWords,
  adsSubject,
  type EngineOptions,
  type EvaluatedAction,
  lifetimeTotals,
  nameOf,
  switchSteps,
  type TreeEvaluation,
  wordsOf,
} from './card-parts.ts'
import { CARD_COPY, howOf } from './engine-copy.ts'
import type { SuggestionRule } from './suggestion.ts'

const COPY = CARD_COPY.win

/**
 * Proposes to turn on paused ads that sell well. The live ads that they replace are paused in the
 * same change, each after its replacement is on.
 */
export function suggestWin(
  { actions, adsets }: TreeEvaluation,
  tree: MetaTree,
  options: EngineOptions = {},
): SuggestionRule | undefined {
  const sellers = actions.flatMap((action) => (action.type === 'reactivate_ad' ? action : []))
  const replaced = actions.flatMap((action) =>
    action.type === 'pause_ad' && action.cause === 'fallback_swap' ? action : [],
  )
  const [first] = sellers
  if (!first) return undefined

  const words = wordsOf(tree, options)
  const totals = lifetimeTotals(sellers, words.money)
  const count = sellers.length
  const out = replaced.map(nameOf)
  return {
    id: 'sg-win',
    view: {
      ...adCard([...sellers, ...replaced], options),
      id: 'sg-win',
      title: COPY.title(count, nameOf(first), out),
      why:
        count === 1
          ? whyOf(first, words)
          : COPY.whyMany(count, words.target, totals.sales, totals.spend),
      how: howOf(
        ...COPY.how(words.source, words.target, words.ceiling, words.fallback, words.minimums),
      ),
      num: totals.back,
      numSub: CARD_COPY.lifetimeReturn,
      stats: [
        [totals.back, CARD_COPY.lifetimeReturn],
        [String(totals.purchases), CARD_COPY.salesFor(totals.spend)],
        [String(count), unitWord('ad', count)],
      ],
      does: COPY.does(count, first.creative.adsetName, words.learning, out),
      verb: COPY.verb(
        count,
        sellers.every(({ recommend }) => recommend),
      ),
      tone: 'green',
      done: COPY.done(count, nameOf(first), out),
      toast: COPY.toast(count === 1 ? nameOf(first) : adsInWords(sellers), out),
    },
    change: { kind: 'status', steps: stepsOf(sellers, replaced) },
    subject: adsSubject(sellers, adsets, options),
  }
}

/**
 * Pauses each replaced ad right after its replacement is on, so that the change can safely stop at
 * any step.
 */
function stepsOf(sellers: readonly Seller[], replaced: readonly AdAction[]) {
  const cheaper = sellers.filter(({ cause }) => cause === 'fallback_swap')
  return sellers.flatMap((seller) => [
    ...switchSteps([seller], 'active'),
    ...switchSteps(
      replaced.filter((_, at) => cheaper[at] === seller),
      'paused',
    ),
  ])
}

type Seller = Extract<EvaluatedAction, { type: 'reactivate_ad' }>

function whyOf({ cause, brief, creative }: Seller, words: ReturnType<typeof wordsOf>) {
  const { adsetName } = creative
  switch (cause) {
    case 'emergency':
      return COPY.emergency(adsetName, brief)
    case 'leader_replacement':
      return COPY.leader(adsetName, brief)
    case 'fallback_swap':
      return COPY.swap(adsetName, brief, words.ceiling, words.fallback)
    case 'room':
      return COPY.room(adsetName, brief, words.target)
  }
}
