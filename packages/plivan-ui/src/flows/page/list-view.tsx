import { useState } from 'react'
import { Link, useNavigate } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { PageHead } from '../../frame/page-head.tsx'
import { Button } from '../../kit/buttons/button.tsx'
import { KpiStrip, KpiStripItem } from '../../kit/charts/kpi-strip.tsx'
import { ErrorState } from '../../kit/layout/error-state.tsx'
import { PageInner } from '../../kit/layout/page-frame.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { SenderNotice } from '../../settings/entry/sender-notice.tsx'
import { retargeting } from '../entry/retargeting.ts'
import { useSaveOpenWords } from '../panels/open-words.ts'
import { RETARGETING_COPY as COPY } from '../retargeting-copy.ts'
import { useSite } from '../state/site.ts'
import { useRetargeting } from '../use-retargeting.ts'
import { ActivityCard } from './activity-card.tsx'
import { CreateFlowDialog } from './create-flow-dialog.tsx'
import { SignupCard } from './signup-card.tsx'
import { SignupFormDialog } from './signup-form-dialog.tsx'
import { TurnOnDialog } from './turn-on-dialog.tsx'
import { useHeldPress } from './use-held-press.tsx'
import { WhoCard } from './who-card.tsx'

/** All follow-ups with their revenue, and the sources of their recipients. */
export function ListView({ modal }: { modal: 'new' | 'form' | null }) {
  const { flowsStatus, flowsError, flowsErrorCode, head, flow: find } = useRetargeting()
  const { site } = useSite()
  const navigate = useNavigate()
  const { press, notice } = useHeldPress()
  const [asked, setAsked] = useState<string | null>(null)
  const saveOpenWords = useSaveOpenWords(asked === null ? undefined : find(asked))
  const toList = () => void navigate(ROUTES.retargeting)
  const isReading = flowsStatus === 'idle' || flowsStatus === 'loading'

  async function turnOn(id: string) {
    if (!(await saveOpenWords())) return navigate(ROUTES.flow(id))
    const again = () => retargeting().turnOn(id, true)
    return press({ again, action: COPY.flow.approve, source: 'flow_on' })
  }

  return (
    <PageInner width="wide">
      <PageHead
        title={COPY.title}
        sub={isReading ? <>&nbsp;</> : <Summary />}
        actions={
          <Button asChild>
            <Link to={ROUTES.retargetingNew}>
              <Icon name="plus" />
              {COPY.newFlow}
            </Link>
          </Button>
        }
      />
      {notice}
      <SenderNotice className="mb-4" />
      <div className="grid grid-cols-[minmax(0,1fr)_392px] items-start gap-3 @max-[1140px]/page:grid-cols-1">
        <div className="flex min-w-0 flex-col gap-3">
          {flowsStatus === 'error' ? (
            <ErrorState
              title={COPY.readFailed}
              message={flowsError}
              code={flowsErrorCode}
              retryLabel={COPY.retry}
              onRetry={() => void retargeting().reload?.()}
            />
          ) : (
            <>
              <KpiStrip title={head.rule}>
                {head.cells.map(({ label, value, note, green }) => (
                  <KpiStripItem
                    key={label}
                    label={label}
                    value={value}
                    note={green ? <span className="text-green-text">{note}</span> : note}
                    loading={isReading}
                  />
                ))}
              </KpiStrip>
              <WhoCard onAsk={setAsked} />
            </>
          )}
        </div>
        <div className="grid min-w-0 grid-cols-1 items-start gap-3 @max-[1140px]/page:grid-cols-2 @max-[660px]/page:grid-cols-1">
          <ActivityCard />
          <SignupCard site={site} onEdit={() => void navigate(ROUTES.retargetingForm)} />
        </div>
      </div>
      <CreateFlowDialog open={modal === 'new'} onClose={toList} />
      <SignupFormDialog open={modal === 'form'} onClose={toList} />
      <TurnOnDialog
        flowId={asked}
        onClose={() => setAsked(null)}
        onTurnOn={(id) => void turnOn(id)}
      />
    </PageInner>
  )
}

/** The revenue of the flows, and the estimated revenue of those that are off. */
function Summary() {
  const { recovered, waitingAmount, waiting } = useRetargeting().head.summary
  return (
    <>
      {recovered}
      {recovered && waiting && ' · '}
      {waiting && (
        <span className="text-ink-1">
          {waitingAmount} {waiting}
        </span>
      )}
    </>
  )
}
