import { useEffect } from 'react'
import { useLocation, useParams } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { PageHead } from '../../frame/page-head.tsx'
import { PageInner } from '../../kit/layout/page-frame.tsx'
import { Skeleton } from '../../kit/progress/skeleton.tsx'
import { retargeting } from '../entry/retargeting.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'
import { useRetargeting } from '../use-retargeting.ts'
import { FlowView } from './flow-view.tsx'
import { ListView } from './list-view.tsx'

/** Lists the shop's follow-ups, or shows the one in the URL. */
export function RetargetingPage() {
  const { flow: find, flowsStatus } = useRetargeting()
  const { flowId } = useParams()
  const modal = modalAt(useLocation().pathname)
  useReloadOnResync()

  const flow = modal || !flowId ? undefined : find(flowId)
  // A template gets a new id with its first change. The key keeps the page mounted.
  if (flow) return <FlowView key={flow.template ?? flow.id} flow={flow} />
  const isReading = flowsStatus === 'idle' || flowsStatus === 'loading'
  return flowId && isReading ? <Loading /> : <ListView modal={modal} />
}

/** The dialog that a path opens over the list. */
function modalAt(path: string) {
  if (path === ROUTES.retargetingNew) return 'new'
  return path === ROUTES.retargetingForm ? 'form' : null
}

/**
 * Reloads the flows on every resync, because colleagues may have changed them and messages are sent
 * all the time.
 */
function useReloadOnResync() {
  const resyncs = usePlivan((state) => state.resyncs)
  useEffect(() => {
    if (resyncs > 0) void retargeting().reload?.()
  }, [resyncs])
}

const Loading = () => (
  <PageInner width="wide">
    <PageHead title={RETARGETING_COPY.title} />
    <div aria-busy className="flex flex-col gap-6">
      <Skeleton className="h-9 w-70" />
      <Skeleton className="h-64" />
    </div>
  </PageInner>
)
