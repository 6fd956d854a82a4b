import { realHomeOverview } from '../../../data/entry/home-overview.ts'
import { useMetaOverview } from '../../../data/entry/meta-overview.ts'
import { ErrorState } from '../../../kit/layout/error-state.tsx'
import { Skeleton } from '../../../kit/progress/skeleton.tsx'
import { HOME_COPY } from '../../home-copy.ts'
import { Banner, bannerCardClass } from './banner.tsx'
import { ConnectMeta } from './connect-meta.tsx'
import { Overview } from './overview.tsx'

const COPY = HOME_COPY.metaSection

/** The shop's sales at Meta. Renders nothing if the server does not offer them. */
export function MetaSection() {
  const { remote, reload } = useMetaOverview()
  if (remote.state === 'loading') {
    return (
      <Banner state="loading">
        <div role="status" aria-label={COPY.loading}>
          <Skeleton className="h-50 rounded-14" />
        </div>
      </Banner>
    )
  }
  if (remote.state === 'error') {
    return (
      <Banner state="error">
        <ErrorState
          title={COPY.loadFailed}
          message={remote.message}
          code={remote.code}
          retryLabel={COPY.retry}
          onRetry={reload}
          className="h-full w-full justify-center rounded-14 px-6"
        />
      </Banner>
    )
  }
  const { data } = remote
  if (data.state === 'unsupported') return null
  if (data.state === 'ready') return <Overview overview={realHomeOverview(data)} />
  if (data.state === 'not_connected') return <ConnectMeta />
  return (
    <Banner state={data.state}>
      <div className={bannerCardClass}>
        <p className="text-13 text-ink-3">{COPY.tag}</p>
        <h3 className="mt-1 text-22 font-semibold text-pretty">{COPY.empty}</h3>
      </div>
    </Banner>
  )
}
