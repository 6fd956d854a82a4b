import { api } from '../api/api.ts'
import type { BoardFilter } from '../api/ticket-calls.ts'
import { failureOf } from '../errors/api-error.ts'
import { brandProfile } from '../reads/brand-profile.ts'
import { createQuerySource, queryClient } from '../reads/query-client.ts'
import { createSharedRead } from '../reads/shared-read.ts'
import { onSignOut } from '../sign-out.ts'
import { mergeBoard } from './merge-board.ts'
import type { BoardActions, PlivanStore } from './plivan-state.ts'
import type { Refreshes } from './refreshes.ts'

export function createBoardActions(
  { getState, setState }: PlivanStore,
  refreshes: Refreshes,
): BoardActions {
  const board = createSharedRead(async (signal) => {
    const asked = getState()
    try {
      const { tickets, cursor } = await api.tickets.list(asked.boardFilter, asked.tickets)
      if (signal.aborted) return
      setState((now) => ({
        ...mergeBoard(now, asked, tickets),
        boardLoaded: true,
        boardError: null,
        // Only events move the cursor after the first read. Otherwise the stream would skip some.
        cursor: now.boardLoaded ? now.cursor : Math.max(now.cursor, cursor),
      }))
      refreshes.board.landed()
      // Events during the first read did not start another one, and may be newer than the answer.
      if (!asked.boardLoaded && asked.recentEvents !== getState().recentEvents) {
        refreshes.board.ask()
      }
    } catch (error) {
      if (signal.aborted) return
      const { error: boardError, errorCode: boardErrorCode } = failureOf(error)
      setState({ boardError, boardErrorCode })
      refreshes.board.missed(error)
    }
  })

  const brand = createQuerySource(brandProfile)
  let stopBrand: (() => void) | undefined

  /** Copies the brand into the store whenever a page has read it. */
  function followBrand() {
    const { data = null, status } = brand.getState() ?? {}
    if (status && status !== 'pending') setState({ brand: data, brandLoaded: true })
  }

  onSignOut(() => {
    board.stop()
    stopBrand?.()
    stopBrand = undefined
  })

  return {
    async loadBoard(filter = getState().boardFilter) {
      const { boardFilter, boardLoaded } = getState()
      if (!isSameFilter(filter, boardFilter)) {
        setState({ boardFilter: filter })
        board.askAnew()
      } else if (boardLoaded) {
        // The caller may know of a change that the running read missed.
        return board.askAfterwards()
      }
      return board.join()
    },

    async loadBrand() {
      stopBrand ??= brand.subscribe(followBrand)
      await queryClient.prefetchQuery(brandProfile)
      followBrand()
    },

    dismissBrandNote: () => setState({ brandNoteDismissed: true }),
  }
}

export const isBoardFiltered = ({ member, archived }: BoardFilter) => Boolean(member || archived)

const isSameFilter = (a: BoardFilter, b: BoardFilter) =>
  a.member === b.member && a.archived === b.archived
