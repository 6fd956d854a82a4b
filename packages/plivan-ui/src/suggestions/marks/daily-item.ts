import type { AutonomySubject } from '../engine/levels.ts'
import type { SuggestionRule } from '../engine/suggestion.ts'
import type { Receipt } from './done-log.ts'
import { receiptFor, type ReceiptContext, wontFor } from './receipts.ts'

/** What a pick does, and what it leaves alone. */
interface WillDo {
  does: readonly string[]
  wont: readonly string[]
}

/** The text shown once a pick is done, with a link to the result. */
interface DoneText {
  text: string
  link: string
  route: string
}

/** One card of the day's board. */
export interface DailyItem {
  id: string
  kind: 'budget' | 'campaign' | 'video' | 'image' | 'flow' | 'own'
  task: string
  sub: string
  title: string
  why: string
  /** The result to expect. */
  get: string
  time: string
  /** The label of the card's button. */
  cta: string
  /** What the autonomy levels judge. */
  subject: AutonomySubject
  campaignId?: string | undefined
  productId?: string
  flow?: string
  picture?: string | undefined
  /** Set when the pick stopped half way. Says what still waits for a press. */
  waits?: string
  willDo: WillDo | null
  receipt: Receipt | null
  doneText: DoneText | null
}

export function dailyItemOf(rule: SuggestionRule, context: ReceiptContext = {}): DailyItem {
  const { id, view, change, subject, campaignId } = rule
  return {
    id,
    kind: change.kind === 'budget' ? 'budget' : 'campaign',
    task: view.title,
    title: view.title,
    sub: view.why,
    why: view.why,
    get: view.done ?? '',
    time: '',
    cta: view.verb,
    subject,
    campaignId,
    picture: view.pics.find(({ url }) => url)?.url,
    willDo: { does: view.does, wont: wontFor(rule) },
    receipt: receiptFor(rule, context),
    doneText: { text: view.done ?? '', link: view.whereLabel ?? '', route: view.where ?? '' },
  }
}
