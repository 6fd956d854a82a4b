import { api } from '../api/api.ts'
import type { BoardFilter } from '../api/ticket-calls.ts'
import { isAbortError } from '../errors/abort.ts'
import { errorMessage } from '../errors/api-error.ts'
import { onSignOut } from '../sign-out.ts'
import { mergeBoard } from './merge-board.ts'
import type { BoardActions, PlivanStore } from './plivan-state.ts'

export function createBoardActions({ getState, setState }: PlivanStore): BoardActions {
  let reads = 0
  let newestRead = 0
  let firstRead: { filter: BoardFilter; done: Promise<void> } | undefined
  let brandRead: Promise<void> | undefined
  // The next user may ask before the former one's reads have noticed their end.
  onSignOut(() => {
    firstRead = undefined
    brandRead = undefined
  })

  async function readBoard(filter: BoardFilter) {
    const own = ++reads
    const asked = getState()
    if (asked.boardFilter !== filter) setState({ boardFilter: filter })
    const isCurrent = () => own > newestRead && getState().boardFilter === filter
    try {
      const board = await api.tickets.list(filter, asked.tickets)
      if (!isCurrent()) return
      newestRead = own
      setState((now) => ({
        ...mergeBoard(now, asked, board.tickets),
        boardLoaded: true,
        boardError: null,
        cursor: Math.max(now.cursor, board.cursor),
      }))
    } catch (error) {
      if (isCurrent() && !isAbortError(error)) setState({ boardError: errorMessage(error) })
    }
  }

  async function readBrand() {
    try {
      setState({ brand: await api.brand(), brandLoaded: true })
    } catch (error) {
      if (!isAbortError(error)) setState({ brand: null, brandLoaded: true })
    }
  }

  return {
    /** Until the board is there, all who ask for the same one share a read. */
    async loadBoard(filter = getState().boardFilter) {
      if (getState().boardLoaded) return readBoard(filter)
      if (firstRead && isSameFilter(firstRead.filter, filter)) return firstRead.done
      const read = { filter, done: readBoard(filter) }
      firstRead = read
      await read.done
      if (firstRead === read) firstRead = undefined
    },

    async loadBrand() {
      if (!getState().brandLoaded) await (brandRead ??= readBrand())
    },

    dismissBrandNote: () => setState({ brandNoteDismissed: true }),
  }
}

export const isFiltered = ({ member, archived }: BoardFilter) => Boolean(member || archived)

const isSameFilter = (a: BoardFilter, b: BoardFilter) =>
  a.member === b.member && a.archived === b.archived
