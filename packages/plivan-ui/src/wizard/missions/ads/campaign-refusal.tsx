import { use } from 'react'
import type { ActionNotDone } from '../../../core/actions/action-result.ts'
import { Banner } from '../../../kit/layout/banner.tsx'
import { ApprovalHoldNotice } from '../../../work/answers/approval-hold-notice.tsx'
import { GoOnContext } from '../frame/go-on.ts'
import { missionsCopy } from '../missions-copy.ts'

const COPY = missionsCopy.ads

interface CampaignRefusalProps {
  refusal: ActionNotDone
  /** The description of the campaign that the approver sees. */
  summary: string
}

/** Explains why the campaign was not created. A member who may approve it can create it here. */
export function CampaignRefusal({ refusal, summary }: CampaignRefusalProps) {
  const goOn = use(GoOnContext)
  if (refusal.why === 'held') {
    return (
      <ApprovalHoldNotice
        hold={refusal.hold}
        summary={summary}
        action={COPY.approve}
        onRetry={async () => goOn()}
      />
    )
  }
  if (refusal.why === 'unknown') {
    return (
      <Banner tone="amber" title={COPY.unsure}>
        {COPY.lookFirst}
      </Banner>
    )
  }
  return (
    <Banner tone="red" title={COPY.notMade}>
      {refusal.why === 'nothing' ? COPY.beingMade : refusal.message || COPY.refused}
    </Banner>
  )
}
