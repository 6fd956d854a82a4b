import { useEffect, useState } from 'react'
import { lockHolds } from '../../../account/entry/plan-lock.ts'
import { track } from '../../../core/analytics/track.ts'
import type { AdSetView } from '../../state/campaigns-data.ts'
import type { PendingEntry } from '../../state/campaigns-state.ts'
import { closePublishResult, publishAndTell } from '../sending/publish-and-tell.ts'
import type { OpenIssue } from './links-confirm.tsx'

/** The press of "Publish all", which asks about links that may be wrong. */
export function usePublish(
  adSet: AdSetView,
  rows: readonly PendingEntry[],
  openIssues: () => OpenIssue[],
) {
  const [asking, setAsking] = useState<readonly OpenIssue[] | null>(null)
  useEffect(() => () => closePublishResult(adSet.id), [adSet.id])

  async function press() {
    const issues = openIssues()
    const isLocked = lockHolds('publish', 'campaign_publish')
    track('ad_publish_clicked', {
      rows_count: rows.length,
      open_issues: issues.length,
      plan_locked: isLocked,
    })
    if (isLocked) return
    if (issues.length > 0) setAsking(issues)
    else await publishAndTell(adSet)
  }

  return {
    asking,
    press,
    cancel: () => setAsking(null),
    async confirm() {
      setAsking(null)
      await publishAndTell(adSet)
    },
  }
}
