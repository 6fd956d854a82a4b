import { create } from 'zustand'
import { type ActionResult, NOTHING, resultOf } from '../../core/actions/action-result.ts'
import { onSignOut } from '../../core/sign-out.ts'
import { getStateStore } from '../../core/slots/server-state.ts'
import { monthDay } from '../../lib/dates.ts'
import type { AskResult } from '../ask/ask-result.ts'
import { DATA_COPY } from '../data-copy.ts'
import { type AnswerVote, feedbackValueOf, parseFeedbackValue } from './answer-votes.ts'
import {
  type Board,
  boardValueOf,
  itemAt,
  parseBoardValue,
  type SavedItem,
  withoutItem,
  withSavedCharts,
  withWidgets,
} from './stored-board.ts'

/** Stored for each member separately. */
const DATA_BOARD_STATE_KEY = 'data-board'
const ASK_FEEDBACK_STATE_KEY = 'ask-feedback'

const COPY = DATA_COPY.board.toasts
const slots = getStateStore()

/** Charts that are being removed. They are hidden before the server answers. */
const useRemovedItems = create<{ items: readonly (string | SavedItem)[] }>(() => ({ items: [] }))
onSignOut(() => useRemovedItems.setState({ items: [] }))

export const boardSources = [
  { getState: () => slots.slot('user', DATA_BOARD_STATE_KEY), subscribe: slots.subscribe },
  useRemovedItems,
]

/** The board as shown on screen. */
export const boardNow = () =>
  useRemovedItems
    .getState()
    .items.reduce(withoutItem, parseBoardValue(slots.slot('user', DATA_BOARD_STATE_KEY).value))

/** Reads the board again, since it may have been changed on another computer. */
export const loadBoard = () => slots.load('user', DATA_BOARD_STATE_KEY, true)

/** Changes the server's current board, since another window may have changed it. */
async function change(next: (board: Board) => Board, message: string): Promise<ActionResult> {
  const result = await resultOf(
    slots.update('user', DATA_BOARD_STATE_KEY, (value) =>
      boardValueOf(next(parseBoardValue(value))),
    ),
  )
  return result.ok ? { ok: true, message } : result
}

export const addToBoard = (title: string) =>
  change((board) => withWidgets(board, [title]), COPY.added(title))

export async function addManyToBoard(titles: readonly string[]): Promise<ActionResult> {
  if (titles.length === 0) return { ok: false, why: 'refused', message: COPY.pick, error: null }
  return change((board) => withWidgets(board, titles), COPY.addedMany(titles.length))
}

/** `index` refers to the charts on screen. */
export async function removeFromBoard(index: number): Promise<ActionResult> {
  const item = itemAt(boardNow(), index)
  if (item === undefined) return NOTHING
  const others = () => useRemovedItems.getState().items.filter((leaving) => leaving !== item)
  useRemovedItems.setState(({ items }) => ({ items: [...items, item] }))
  const result = await change((board) => {
    // The new board shows as soon as it is sent. Hiding the item longer could hide an equal chart.
    useRemovedItems.setState({ items: others() })
    return withoutItem(board, item)
  }, COPY.removed)
  useRemovedItems.setState({ items: others() })
  return result
}

/** Saves an answer as it was shown, even if the page has changed since. */
export function saveAnswer(answer: AskResult) {
  const chart = chartOf(answer)
  const said = chart.kind === 'empty' ? [] : [answer.text]
  const item: SavedItem = {
    title: answer.question,
    sub: DATA_COPY.board.fromAskOn(monthDay(new Date())),
    chart,
    bullets: [...said, ...answer.bullets.slice(0, 2)],
  }
  // A second press replaces the answer instead of adding it twice.
  return change((board) => {
    const others = withoutItem(board, item)
    return { ...others, saved: [...others.saved, item] }
  }, COPY.saved)
}

/**
 * A single figure does not say what it measures, so it is stored with its title. An answer without
 * a chart is stored as text.
 */
function chartOf({ chart, text }: AskResult): SavedItem['chart'] {
  if (!chart || chart.chart.kind === 'empty') {
    return { kind: 'empty', message: text.replaceAll('**', '') }
  }
  const { title, chart: drawn } = chart
  if (drawn.kind !== 'stat') return drawn
  return { ...drawn, sub: [title, drawn.sub].filter(Boolean).join(' · ') }
}

interface TaskCharts {
  /** The source of the charts, in words. */
  from: string
  saved: readonly SavedItem[]
}

/** Throws if the board could not be saved. */
export async function addFromTask({ from, saved }: TaskCharts) {
  const result = await change((board) => ({ ...withSavedCharts(board, saved), note: from }), '')
  if (!result.ok) throw new Error('message' in result ? result.message : DATA_COPY.board.notSaved)
}

export async function rateAnswer(
  vote: AnswerVote['vote'],
  { question, text, bullets }: AskResult,
): Promise<ActionResult> {
  const at = new Date().toISOString()
  const entry = { question, answer: { text, bullets: [...bullets] }, vote, at }
  const result = await resultOf(
    slots.update('user', ASK_FEEDBACK_STATE_KEY, (value) =>
      feedbackValueOf([entry, ...parseFeedbackValue(value)]),
    ),
  )
  return result.ok ? { ok: true, message: COPY[vote] } : result
}
