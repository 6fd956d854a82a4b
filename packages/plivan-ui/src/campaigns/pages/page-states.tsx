import type { MetaConnection } from '@plivan/contract/records/connections.ts'
import { PageHead } from '../../frame/page-head.tsx'
import { OutLink } from '../../kit/buttons/out-link.tsx'
import { ErrorState } from '../../kit/layout/error-state.tsx'
import { LoadNotice } from '../../kit/progress/load-notice.tsx'
import { Skeleton } from '../../kit/progress/skeleton.tsx'
import { useSlow } from '../../kit/watch/use-slow.ts'
import { CAMPAIGNS_COPY as COPY } from '../campaigns-copy.ts'
import { MetaExpiredNotice } from '../entry/meta-expired.tsx'
import { adsManagerUrl } from './ads-manager.ts'
import { CampaignsFrame } from './campaigns-frame.tsx'

interface WaitingProps {
  meta?: MetaConnection
  onRetry: () => void
}

/** Shown until the campaigns are loaded. */
export function Waiting({ meta, onRetry }: WaitingProps) {
  const slow = useSlow(true)
  return (
    <CampaignsFrame state={slow ? 'slow' : 'loading'} metaStatus={meta?.status} aria-busy>
      {/* As high as the heading and the tabs, so that the layout does not shift when they appear. */}
      <PageHead title={COPY.title} sub={<span className="block min-h-5" />} className="mb-3" />
      <Skeleton className="my-[5px] h-[30px] w-58" />
      {slow && <LoadNotice icon="clock" {...COPY.slow} onRetry={onRetry} className="mt-4" />}
      <Skeleton className="mt-4 h-8 w-58" />
      <Skeleton className="mt-3 h-96 rounded-14" />
    </CampaignsFrame>
  )
}

interface FailedProps extends WaitingProps {
  /** The error code, included when the operator contacts support. */
  code: string | null | undefined
}

export const Failed = ({ meta, onRetry, code }: FailedProps) => (
  <CampaignsFrame state="error" metaStatus={meta?.status}>
    <PageHead title={COPY.title} />
    <ErrorState
      {...COPY.failed}
      retryLabel={COPY.tryAgain}
      onRetry={onRetry}
      code={code ?? undefined}
      className="m-auto"
      actions={
        <OutLink href={adsManagerUrl(meta?.adAccountId)} icon="external" variant="ghost" size="sm">
          {COPY.adsManager}
        </OutLink>
      }
    />
  </CampaignsFrame>
)

export const MetaExpired = ({ meta }: { meta: MetaConnection }) => (
  <CampaignsFrame state="expired" metaStatus={meta.status}>
    <PageHead title={COPY.title} />
    <MetaExpiredNotice url={meta.manageUrl} surface="campaigns" />
  </CampaignsFrame>
)
