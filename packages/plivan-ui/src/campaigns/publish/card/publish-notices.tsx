import { Link } from 'react-router'
import { ROUTES } from '../../../core/routes.ts'
import { Button } from '../../../kit/buttons/button.tsx'
import { Banner } from '../../../kit/layout/banner.tsx'
import { metaPublishSoon, useConnections } from '../../../settings/entry/connections.ts'
import { ApprovalHoldNotice } from '../../../work/answers/approval-hold-notice.tsx'
import { campaigns, useCampaigns } from '../../entry/campaigns.ts'
import type { AdSetView } from '../../state/campaigns-data.ts'
import { PUBLISH_COPY } from '../publish-copy.ts'
import {
  closePublishProblem,
  publishApproved,
  usePublishResult,
} from '../sending/publish-and-tell.ts'
import { useIsPublishing } from '../sending/publish-rows.ts'

const COPY = PUBLISH_COPY.section

/** Whether the shop may read its ads at Meta but not publish new ones. */
export const useIsReadOnly = () => metaPublishSoon(useConnections()?.meta.login?.missingPermissions)

export const ReadOnlyNotice = () => (
  <Banner
    tone="amber"
    icon="lock"
    title={COPY.readOnly}
    action={
      <Button asChild size="sm">
        <Link to={ROUTES.settingsMeta}>{COPY.reconnect}</Link>
      </Button>
    }
  />
)

/** Shown if the server could not save this window's changes. They are kept in the window. */
export function UnsavedNotice() {
  const { saveError } = useCampaigns()
  return (
    saveError && (
      <Banner
        tone="amber"
        title={COPY.notSaved}
        action={
          <Button size="sm" onClick={() => void campaigns().savePending()}>
            {COPY.save}
          </Button>
        }
      >
        {COPY.notSavedMessage(saveError)}
      </Banner>
    )
  )
}

/** Explains why the last click on "Publish all" did not publish everything. */
export function PublishOutcomeNotice({ adSet }: { adSet: AdSetView }) {
  const result = usePublishResult(adSet.id)
  const { pending } = useCampaigns()
  const isPublishing = useIsPublishing(adSet.id)
  if (!result) return null
  const { made, isTrial, problem, held, refused } = result
  // Some rows may have been removed from the list since.
  const rows = held?.rows.filter((row) => pending.some(({ id }) => id === row.id)) ?? []
  return (
    <>
      {problem && (
        <Banner tone="red" title={problem.message} onClose={() => closePublishProblem(adSet.id)}>
          {refused > 1 && PUBLISH_COPY.outcome.others(refused - 1)}
        </Banner>
      )}
      {held && rows[0] && (
        <ApprovalHoldNotice
          hold={rows[0].hold}
          message={held.message}
          summary={adSet.name}
          partly={made > 0 && !isTrial}
          disabled={isPublishing}
          onRetry={() => publishApproved(adSet, { ...held, rows })}
        />
      )}
    </>
  )
}
