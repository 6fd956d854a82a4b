import { z } from 'zod'
import { create } from 'zustand'
import { type ActionResult, NOTHING } from '../../core/actions/action-result.ts'
import { createUserStorage } from '../../core/storage/user-storage.ts'
import {
  type Board,
  itemAt,
  parseBoardValue,
  type SavedItem,
  withoutItem,
  withSavedCharts,
  withWidgets,
} from '../../data/board/stored-board.ts'
import { DATA_COPY } from '../../data/data-copy.ts'
import { mockNow } from '../../data/entry/page-clock.ts'
import { knownQuestion, savedAnswerFor } from './answers.ts'

const COPY = DATA_COPY.board.toasts

const DATA_BOARD_STORAGE_KEY = 'sampleBoard'

/** For saved answers, only the questions are stored. */
const boardOnDevice = createUserStorage(
  DATA_BOARD_STORAGE_KEY,
  z.object({
    widgets: z.array(z.string()),
    note: z.string().catch(''),
    saved: z.array(z.string()),
  }),
)

interface DataBoard {
  /** Null until the board is opened or changed. */
  board: Board | null
  /** The last question that was asked. */
  asked: string | null
  summaryOpen: boolean
}

const UNOPENED: DataBoard = { board: null, asked: null, summaryOpen: false }

/** The sample shop's board, which is kept until sign-out. */
export const useDataBoardStore = Object.assign(
  create<DataBoard>(() => UNOPENED),
  { reset: () => useDataBoardStore.setState(UNOPENED) },
)
const { getState, setState } = useDataBoardStore

/** The stored board, or null if there is none. */
function stored(now: Date): Board | null {
  const held = boardOnDevice.read()
  return held && { ...held, saved: held.saved.map((question) => savedAnswerFor(question, now)) }
}

const EMPTY = parseBoardValue(null)

export const boardNow = () => getState().board ?? stored(mockNow()) ?? EMPTY

export const openBoard = () => setState({ board: boardNow() })

function change(board: Board, message: string): ActionResult {
  setState({ board })
  boardOnDevice.write({ ...board, saved: board.saved.map(({ title }) => title) })
  return { ok: true, message }
}

export function addMany(titles: readonly string[]): ActionResult {
  if (titles.length === 0) return { ok: false, why: 'refused', message: COPY.pick, error: null }
  return change(withWidgets(boardNow(), titles), COPY.addedMany(titles.length))
}

export const addItem = (title: string) =>
  change(withWidgets(boardNow(), [title]), COPY.added(title))

export const addFrom = ({ from, saved }: { from: string; saved: readonly SavedItem[] }) =>
  change({ ...withSavedCharts(boardNow(), saved), note: from }, '')

export function remove(index: number): ActionResult {
  const item = itemAt(boardNow(), index)
  return item === undefined ? NOTHING : change(withoutItem(boardNow(), item), COPY.removed)
}

/** Saves an answer under the matching known question, so that it can be found again. */
export function saveAnswer(question: string) {
  const item = savedAnswerFor(knownQuestion(question) ?? question, mockNow())
  return change(withSavedCharts(boardNow(), [item]), COPY.saved)
}
