import { create } from 'zustand'
import { type ActionResult, NOTHING } from '../../core/actions/action-result.ts'
import { mockNow } from '../../data/entry/page-clock.ts'
import { DISMISS_ASK_MS } from '../../suggestions/execution/suggestions-adapter.ts'
import { SUGGESTIONS_COPY } from '../../suggestions/suggestions-copy.ts'
import { useCalendarStore } from '../calendar/mock-calendar.ts'
import { useCampaignsStore } from '../campaigns/campaigns-store.ts'
import { buildMockCreativePerf } from '../home/creative-perf.ts'
import { useRetargetingStore } from '../retargeting/retargeting-store.ts'
import type { CreativeTask, SuggestionContext } from './definition.ts'
import { definition, DEFINITIONS, type MockSuggestionView, viewOf } from './definitions.ts'

const { run: RUN, toasts: TOASTS } = SUGGESTIONS_COPY

/** What the operator did with a suggestion. */
interface SuggestionMark {
  st: 'done' | 'accepted' | 'dismissed' | 'snoozed'
  /** The card as it was shown at that time. */
  view?: MockSuggestionView
  /** Set while the change is on the board and not started yet. */
  pending?: true
  /** The chat that carries out the suggestion. */
  taskId?: string
  reason?: 'nr' | 'done'
}

interface Marks {
  marks: Readonly<Record<string, SuggestionMark>>
  /** The suggestion that was just dismissed and now asks for the reason. */
  dismissing: string | null
}

const EMPTY: Marks = { marks: {}, dismissing: null }

export const useSuggestionsStore = Object.assign(
  create<Marks>(() => EMPTY),
  {
    /** After a reset, earlier changes can no longer be undone. */
    reset() {
      waysBack.clear()
      clearTimeout(asking)
      setState(EMPTY)
    },
  },
)
const { getState, setState } = useSuggestionsStore

/** The functions that undo the changes, by the id of the suggestion. */
const waysBack = new Map<string, () => void>()
let asking: ReturnType<typeof setTimeout> | undefined

/**
 * The outcome of accepting a suggestion: it is done, added to the board, or needs a creative to be
 * made.
 */
type Taken = ActionResult<
  | { kind: 'done' | 'pending'; view: MockSuggestionView }
  | { kind: 'task'; view: MockSuggestionView; task: CreativeTask; credits: number }
>

export const suggestionContext = (): SuggestionContext => {
  const now = mockNow()
  return {
    campaigns: useCampaignsStore.getState(),
    retargeting: useRetargetingStore.getState(),
    calendar: useCalendarStore.getState(),
    perf: buildMockCreativePerf(now),
    now,
  }
}

/** The open suggestions, and on request the one that asks why it was dismissed. */
export const listSuggestions = (
  { marks, dismissing }: Marks,
  context: SuggestionContext,
  withDismissing = false,
) =>
  DEFINITIONS.flatMap((one): MockSuggestionView[] => {
    const isLeaving = withDismissing && one.id === dismissing
    const view = marks[one.id] && !isLeaving ? undefined : viewOf(one, context)
    return view ? [{ ...view, dismissing: isLeaving }] : []
  })

const mark = (id: string, next: SuggestionMark) =>
  setState(({ marks }) => ({ marks: { ...marks, [id]: next } }))

/** The card of a suggestion that is still open. */
function openView(id: string) {
  const found = definition(id)
  return found && !getState().marks[id] ? viewOf(found, suggestionContext()) : undefined
}

/**
 * Makes the change of a suggestion in the sample shop. Returns the function that undoes it, if
 * there is one.
 */
const act = (id: string) => definition(id)?.act?.(suggestionContext())

function run(view: MockSuggestionView): Taken {
  const { id, toast = '' } = view
  const takeBack = act(id)
  if (takeBack) waysBack.set(id, takeBack)
  mark(id, { st: 'done', view })
  return { ok: true, kind: 'done', view, message: toast, undo: async () => undo(id) }
}

function takeAsTask(view: MockSuggestionView): Taken {
  const { id, task, credits = 0 } = view
  if (!task) return NOTHING
  mark(id, { st: 'accepted', view })
  return { ok: true, kind: 'task', view, task, credits }
}

export function accept(id: string): Taken {
  const view = openView(id)
  if (!view) return NOTHING
  return view.direct ? run(view) : takeAsTask(view)
}

/** Adds a change to the board, to be started later. */
export function moveToTodo(id: string): Taken {
  const view = openView(id)
  if (!view) return NOTHING
  if (!view.direct) return takeAsTask(view)
  mark(id, { st: 'accepted', pending: true, view })
  return { ok: true, kind: 'pending', view, message: RUN.plan(view.verb) }
}

export function runPending(id: string): Taken {
  const { pending, view } = getState().marks[id] ?? {}
  return pending && view ? run(view) : NOTHING
}

/** Links a chat to a suggestion. */
export function linkTask(id: string, taskId: string) {
  const held = getState().marks[id]
  if (held) mark(id, { ...held, taskId })
}

const isOpen = (id: string) => definition(id) !== undefined && !getState().marks[id]

export function dismiss(id: string): ActionResult {
  if (!isOpen(id)) return NOTHING
  mark(id, { st: 'dismissed' })
  setState({ dismissing: id })
  clearTimeout(asking)
  asking = setTimeout(() => setState({ dismissing: null }), DISMISS_ASK_MS)
  return { ok: true, message: TOASTS.dismissed, undo: async () => undo(id) }
}

export function giveReason(id: string, reason: 'nr' | 'done' | 'later'): ActionResult {
  const held = getState().marks[id]
  if (!held) return NOTHING
  const isLater = reason === 'later'
  mark(id, isLater ? { ...held, st: 'snoozed' } : { ...held, reason })
  setState({ dismissing: null })
  return { ok: true, message: isLater ? TOASTS.backTomorrow : TOASTS.noted }
}

export function notNow(id: string): ActionResult {
  if (!isOpen(id)) return NOTHING
  mark(id, { st: 'snoozed' })
  return { ok: true, message: TOASTS.backTomorrow, undo: async () => undo(id) }
}

/** Restores all snoozed suggestions. */
export const wake = () =>
  setState(({ marks }) => ({
    marks: Object.fromEntries(Object.entries(marks).filter(([, { st }]) => st !== 'snoozed')),
  }))

/** Reverts what the operator did with a suggestion, including its change. */
export function undo(id: string): ActionResult {
  const { marks, dismissing } = getState()
  if (!marks[id]) return NOTHING
  waysBack.get(id)?.()
  waysBack.delete(id)
  setState({
    marks: Object.fromEntries(Object.entries(marks).filter(([other]) => other !== id)),
    dismissing: dismissing === id ? null : dismissing,
  })
  return { ok: true }
}
