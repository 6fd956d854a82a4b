import type { PlivanEventType } from '@plivan/contract/events.ts'
import type { Connections } from '@plivan/contract/records/connections.ts'
import { useEffect } from 'react'
import { useProductsStore } from '../../brands/entry/products-store.ts'
import { eventsSince } from '../../core/events/events-since.ts'
import type { ReadState } from '../../core/reads/store-read.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { loadCreativesCount, useCreativesCount } from './counts.ts'
import { firstRunOf } from './first-run.ts'

interface FirstRunOptions {
  /** If false, loads nothing and uses only what other components have loaded. */
  load?: boolean
  /** From `useConnections`, for the step that connects Meta. */
  connections?: Connections | null
}

/** The checklist of a new account's first steps. */
export function useFirstRun({ load = true, connections }: FirstRunOptions) {
  const productsSettled = useProductsStore(isSettled)
  const productsCount = useProductsStore(({ status, unsupported, real }) =>
    status === 'ready' && !unsupported ? real.length : null,
  )
  const creatives = useCreativesCount()
  const chatCount = usePlivan(({ tickets }) => Object.keys(tickets).length)
  const boardLoaded = usePlivan((state) => state.boardLoaded)
  const boardFailed = usePlivan(({ boardError }) => boardError !== null)

  useEffect(() => {
    if (load) readSources()
  }, [load])
  useEffect(followFinishedWork, [])

  const meta = connections?.meta
  return firstRunOf({
    products: { settled: productsSettled, count: productsCount },
    creatives: { settled: isSettled(creatives), count: creatives.count },
    chats: { settled: boardLoaded || boardFailed, count: boardLoaded ? chatCount : null },
    meta: {
      settled: Boolean(meta),
      connected: meta?.status === 'connected',
      manageUrl: meta?.manageUrl || null,
    },
  })
}

/** Stays true while a failed read is repeated. Otherwise, Home would disappear meanwhile. */
const isSettled = ({ status, error }: ReadState) => status === 'ready' || error !== null

function readSources() {
  // Always reloaded, because colleagues add products too.
  void useProductsStore.getState().load({ force: true })
  void loadCreativesCount()
}

const FINISHED: readonly string[] = [
  'execution.waiting_review',
  'execution.completed',
] satisfies PlivanEventType[]

/** Counts the creatives again after each finished run, which may have made the first one. */
const followFinishedWork = () =>
  usePlivan.subscribe((now, before) => {
    const news =
      now.resyncs > before.resyncs ||
      eventsSince(now.recentEvents, before.recentEvents).some(({ type }) => FINISHED.includes(type))
    if (news && useCreativesCount.getState().status !== 'idle') {
      void loadCreativesCount({ force: true })
    }
  })
