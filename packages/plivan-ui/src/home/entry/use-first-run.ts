import type { PlivanEventType } from '@plivan/contract/events.ts'
import type { Connections } from '@plivan/contract/records/connections.ts'
import { useEffect } from 'react'
import type { AccountData } from '../../core/store/plivan-state.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import {
  type CountState,
  loadCreativesCount,
  loadProductsCount,
  useCreativesCount,
  useProductsCount,
} from './counts.ts'
import { firstRunOf, type Known } from './first-run.ts'

interface FirstRunOptions {
  /** If false, loads nothing and uses only what other components have loaded. */
  load?: boolean
  /** From `useConnections`, for the step that connects Meta. */
  connections?: Connections | null
}

/** The checklist of a new account's first steps. */
export function useFirstRun({ load = true, connections }: FirstRunOptions) {
  const products = useProductsCount()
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
    products: knownOf(products),
    creatives: knownOf(creatives),
    chats: { settled: boardLoaded || boardFailed, count: boardLoaded ? chatCount : null },
    meta: {
      settled: Boolean(meta),
      connected: meta?.status === 'connected',
      manageUrl: meta?.manageUrl || null,
    },
  })
}

const knownOf = ({ status, count }: CountState): Known => ({
  settled: count !== null || status === 'ready' || status === 'error',
  count,
})

function readSources() {
  // Always reloaded, because products are added on other pages.
  void loadProductsCount({ force: true })
  void loadCreativesCount()
}

const FINISHED: readonly string[] = [
  'execution.waiting_review',
  'execution.completed',
] satisfies PlivanEventType[]

/** Counts the creatives again after each finished run, which may have made the first one. */
const followFinishedWork = () =>
  usePlivan.subscribe((now, before) => {
    const news = now.resyncs > before.resyncs || lastFinished(now) > lastFinished(before)
    if (news && useCreativesCount.getState().status !== 'idle') {
      void loadCreativesCount({ force: true })
    }
  })

const lastFinished = ({ recentEvents }: Pick<AccountData, 'recentEvents'>) =>
  recentEvents.findLast(({ type }) => FINISHED.includes(type))?.id ?? 0
