import { type RefObject, useEffect, useEffectEvent, useRef } from 'react'
import { useLocation } from 'react-router'
import { useProductsStore } from '../../brands/entry/products-store.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import { PANEL_PARTS } from '../../frame/ui/generating-ui.ts'
import { useWhenFree } from '../../kit/layers/open-layers.ts'
import { prefersReducedMotion } from '../../lib/reduced-motion.ts'
import { isLiveStatus } from '../../work/jobs/job-status.ts'
import type { Job } from '../../work/jobs/job.ts'
import { PROGRESS_TICK_MS, tickProgress } from '../../work/jobs/shown-progress.ts'
import { isBesidePanel } from '../../work/start/task-source.ts'
import { JUST_MADE_MS } from '../model/constants.ts'
import { findArrivals, type Seen } from './arrivals.ts'
import { taskPageOf } from './task-page.ts'

/**
 * Loads what the rows need and updates their progress, even while the panel is folded. Opens the
 * panel for news as soon as this does not interrupt the operator.
 */
export function useGeneratingFeed(jobs: readonly Job[], place: RefObject<Element | null>) {
  useRowData(jobs)
  useProgress(jobs)
  useArrivals(jobs, place)
}

/** Reads what the board's cards lack: questions, the price of another try, pictures of products. */
function useRowData(jobs: readonly Job[]) {
  const snapshots = usePlivan((state) => state.snapshots)
  const lacksPicture = jobs.some(({ thumbUrl }) => thumbUrl === null)
  const productsStatus = useProductsStore(({ status }) => status)

  useEffect(() => {
    const { readTicketOnce } = usePlivan.getState()
    for (const job of jobs) {
      if (!needsSnapshot(job)) continue
      for (const id of job.askers) if (!(id in snapshots)) void readTicketOnce(id)
    }
  }, [jobs, snapshots])

  useEffect(() => {
    if (lacksPicture && productsStatus === 'idle') void useProductsStore.getState().load()
  }, [lacksPicture, productsStatus])
}

const needsSnapshot = ({ status, asks, limited }: Job) =>
  asks === 'question' || status === 'failed' || (status === 'waiting_input' && !limited)

function useProgress(jobs: readonly Job[]) {
  const isLive = jobs.some(({ status }) => isLiveStatus(status))
  const tick = useEffectEvent((snap: boolean) => tickProgress(jobs, { snap }))

  useEffect(() => {
    if (!isLive) return
    const timer = setInterval(() => tick(prefersReducedMotion()), PROGRESS_TICK_MS)
    return () => clearInterval(timer)
  }, [isLive])

  useEffect(() => {
    if (!isLive && jobs.length > 0) tick(true)
  }, [isLive, jobs])
}

function useArrivals(jobs: readonly Job[], place: RefObject<Element | null>) {
  const boardLoaded = usePlivan((state) => state.boardLoaded)
  const tickets = usePlivan((state) => state.tickets)
  const { pathname, state } = useLocation()
  const shownChat = taskPageOf(pathname)
  const seen = useRef<Seen | null>(null)
  const justMade = useRef<{ id: string; at: number } | null>(null)
  const lastChat = useRef(shownChat)
  const stopWaiting = useRef<() => void>(undefined)
  const whenFree = useWhenFree(place)

  const look = useEffectEvent(() => {
    const arrivals = findArrivals({ jobs, tickets, shownChat }, seen.current)
    seen.current = arrivals.seen
    if (arrivals.justMade) justMade.current = { id: arrivals.justMade, at: Date.now() }
    const { markGeneratingFresh, openGenerating } = useUiStore.getState()
    if (arrivals.fresh.length > 0) markGeneratingFresh(arrivals.fresh)
    if (!arrivals.opens) return
    const part = arrivals.fresh.length > 0 ? PANEL_PARTS.videos : arrivals.row
    stopWaiting.current?.()
    stopWaiting.current = whenFree(() => openGenerating(part ?? PANEL_PARTS.newest))
  })
  useEffect(() => () => stopWaiting.current?.(), [])

  useEffect(() => {
    if (boardLoaded) look()
    else {
      seen.current = null
      justMade.current = null
    }
  }, [boardLoaded, jobs, tickets])

  const goTo = useEffectEvent((chatId: string | null) => {
    const made = justMade.current
    justMade.current = null
    // Opening a chat folds the panel, but not right after the chat was started: the panel should
    // still show that it has begun.
    const isNew = made?.id === chatId && Date.now() - (made?.at ?? 0) < JUST_MADE_MS
    if (isNew || isBesidePanel(state) || !jobs.some(({ id }) => id === chatId)) return
    stopWaiting.current?.()
    useUiStore.getState().foldGenerating()
  })

  useEffect(() => {
    if (lastChat.current === shownChat) return
    lastChat.current = shownChat
    goTo(shownChat)
  }, [shownChat])
}
