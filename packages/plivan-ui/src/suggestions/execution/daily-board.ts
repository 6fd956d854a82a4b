import { usePlivan } from '../../core/store/plivan-store.ts'
import { chatPageName, faceOf } from '../../frame/face.ts'
import { clockTime } from '../../lib/format-time.ts'
import { type DailyItem, dailyItemOf } from '../marks/daily-item.ts'
import { isOnDay, todayIso } from '../marks/days.ts'
import type { DoneLogEntry, DoneLogState, OwnTask } from '../marks/done-log.ts'
import { DRAFT_PICK_ID, draftPickItem, flowPickItem, type FlowPick } from '../marks/picks.ts'
import { activeMarks, isLogged, standingOf, takenIds } from '../marks/taken.ts'
import { SUGGESTIONS_COPY } from '../suggestions-copy.ts'
import { draftNow, isFiledHere, waitReasonOf } from './draft.ts'
import { currentSuggestions, receiptContext } from './proposals.ts'
import { rendersStore } from './renders.ts'
import { storedMarksNow } from './slots.ts'
import { waitingItem } from './waiting.ts'

const DAILY_PICKS = 3

export const chatPage = () => chatPageName(faceOf(usePlivan.getState().session))

/** Today's offers: at most three picks, plus the operator's own tasks. */
function visible(log: DoneLogState, flow: FlowPick | undefined) {
  // Copies of ads cannot be made from here.
  const proposals = currentSuggestions().filter(({ change }) => change.kind !== 'copy')
  const taken = takenIds(storedMarksNow(), log, proposals)
  const open = proposals.filter(({ id }) => !taken.has(id) && !log.later[id])
  const draft = draftNow(log)
  const pick =
    draft.candidate && !log.later[DRAFT_PICK_ID]
      ? draftPickItem(draft.candidate, undefined, chatPage())
      : undefined
  const draftItem =
    pick && draft.failure ? { ...pick, sub: SUGGESTIONS_COPY.draft.again(draft.failure) } : pick
  const context = receiptContext()
  return {
    items: [
      ...open.map((rule) => dailyItemOf(rule, context)),
      ...(draftItem ? [draftItem] : []),
      // Until the Library has been read, a draft may still take this place.
      ...(flow && !['idle', 'loading'].includes(rendersStore.getState().status)
        ? [flowPickItem(flow)]
        : []),
    ].slice(0, DAILY_PICKS),
    own: log.own.filter(({ id }) => !log.later[id]).map(ownItem),
    rules: open.slice(0, DAILY_PICKS),
    draft,
    flow,
  }
}

/** The cards of the board: what is offered, what is being changed, and what was done today. */
export function dailyBoard(log: DoneLogState, flow: FlowPick | undefined) {
  const { items, own, draft } = visible(log, flow)
  const today = todayIso()
  const ofToday = log.log.filter(
    ({ at, undone, rule }) => !undone && isOnDay(at, today) && rule !== DRAFT_PICK_ID,
  )
  const whole = ofToday.filter(({ partial }) => !partial)
  const active = [...activeMarks(storedMarksNow(), currentSuggestions())].filter(
    ([id, mark]) =>
      ['running', 'waiting'].includes(standingOf(mark)) &&
      !isLogged(whole, id, mark) &&
      !log.later[id],
  )
  const doing = active.flatMap(([id, mark]) => waitingItem(id, mark) ?? [])
  /** Whether the card of the unfinished change already shows this part. */
  const isOnCard = ({ rule, change }: DoneLogEntry) =>
    active.some(
      ([id, { objects }]) =>
        id === rule && change?.steps.every((step) => objects?.includes(step.id)),
    )
  const entries = ofToday.filter((entry) => !entry.partial || !isOnCard(entry))
  const { record } = draft
  // A draft that another window is filing is shown only in that window.
  const isShown = record && !record.undone && (!record.claim || isFiledHere(record))
  const drafted = isShown ? record : undefined
  const draftedItem = drafted && draftPickItem(undefined, drafted, chatPage())
  const waits = drafted && waitReasonOf(drafted)
  const isDrafting = Boolean(drafted?.claim ?? waits)
  return {
    daily: [
      ...items,
      ...own,
      ...doing,
      ...entries.map(doneItem),
      ...(draftedItem ? [{ ...draftedItem, ...(waits && { waits }) }] : []),
    ],
    done: {
      ...Object.fromEntries(log.own.flatMap(({ id }) => (log.done[id] ? [[id, true]] : []))),
      ...Object.fromEntries(entries.map(({ id, by }) => [id, by === 'auto' ? 'auto' : true])),
      ...(drafted && !isDrafting && { [DRAFT_PICK_ID]: drafted.by === 'auto' ? 'auto' : true }),
    } as Readonly<Record<string, true | 'auto'>>,
    doing: [...doing.map(({ id }) => id), ...(isDrafting ? [DRAFT_PICK_ID] : [])],
  }
}

export const ownItem = ({ id, task, sub, cta, tickedAt }: OwnTask): DailyItem => ({
  id,
  kind: 'own',
  subject: { kind: 'own' },
  task,
  title: task,
  sub: tickedAt ? SUGGESTIONS_COPY.own.tickedAt(clockTime(tickedAt)) : sub,
  why: '',
  get: '',
  time: '',
  cta: cta || SUGGESTIONS_COPY.own.cta,
  willDo: null,
  receipt: null,
  doneText: null,
})

/** The card has the id of its log entry, since its rule may propose something new on the same day. */
const doneItem = ({ id, kind, text, sub, receipt }: DoneLogEntry): DailyItem => ({
  id,
  kind,
  subject: { kind: 'own' },
  task: text,
  title: text,
  sub,
  why: receipt.evidence,
  get: '',
  time: '',
  cta: '',
  willDo: null,
  receipt,
  doneText: { text: sub, link: '', route: '' },
})
