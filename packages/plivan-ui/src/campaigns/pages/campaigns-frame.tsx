import type { ComponentProps } from 'react'
import { useEffect, useState } from 'react'
import { useLocation, useParams } from 'react-router'
import { track } from '../../core/analytics/track.ts'
import { PageInner } from '../../kit/layout/page-frame.tsx'
import { cn } from '../../lib/cn.ts'
import { tabOf } from './campaign-tabs.ts'

type CampaignsFrameProps = ComponentProps<typeof PageInner> & {
  state: 'loading' | 'slow' | 'error' | 'not-connected' | 'expired' | 'ready'
  metaStatus?: string
}

/** Wraps the page in each of its states and tracks which state was seen. */
export function CampaignsFrame({
  state,
  metaStatus = 'unknown',
  className,
  ...rest
}: CampaignsFrameProps) {
  // Content that replaces its own placeholder appears without a transition. A fade-in would make it
  // flash.
  const [wasAwaited] = useState(isWaiting)
  const { pathname } = useLocation()
  const level = campaignsLevelOf(useParams())
  const tab = level === 'top' ? tabOf(pathname) : undefined
  useEffect(() => {
    if (state === 'loading') return
    const seen = { state: state.replace('-', '_'), meta_status: metaStatus, level, tab }
    track('campaigns_page_viewed', seen)
    // A change of the connection status alone does not count as a new view.
    // oxlint-disable-next-line react/exhaustive-deps
  }, [state, level, tab])
  return (
    <PageInner
      width="wide"
      data-state={state}
      className={cn(wasAwaited && 'animate-none', className)}
      {...rest}
    />
  )
}

/** Whether the current page still shows placeholders. */
const isWaiting = () => document.querySelector('[data-slot=page-inner][aria-busy]') !== null

function campaignsLevelOf({
  group,
  campaign,
  adset,
}: Readonly<Record<string, string | undefined>>) {
  if (adset) return 'ad_set'
  if (campaign) return 'campaign'
  return group ? 'group' : 'top'
}
