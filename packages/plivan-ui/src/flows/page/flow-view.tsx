import { useRef, useState } from 'react'
import { flushSync } from 'react-dom'
import { ROUTES } from '../../core/routes.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { PageBack, PageHead } from '../../frame/page-head.tsx'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import { Switch } from '../../kit/fields/switch.tsx'
import { PressGuard } from '../../kit/layers/press-guard.tsx'
import { PageInner } from '../../kit/layout/page-frame.tsx'
import { Badge } from '../../kit/look/badge.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { SenderNotice } from '../../settings/entry/sender-notice.tsx'
import { FlowCanvas } from '../canvas/flow-canvas.tsx'
import { retargeting } from '../entry/retargeting.ts'
import { notifyResult } from '../notify.tsx'
import { EventPickerDialog } from '../panels/event-picker-dialog.tsx'
import { FlowSide } from '../panels/flow-side.tsx'
import { useSaveOpenWords } from '../panels/open-words.ts'
import { isMadeOnMeta } from '../records/flow-ads.ts'
import { isAdsFlow, type PageFlow } from '../records/page-flow.ts'
import type { EventChoice } from '../records/trigger-def.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'
import { useIsRunningAds } from '../state/run-ads.ts'
import { useRetargeting } from '../use-retargeting.ts'
import { useHeldPress } from './use-held-press.tsx'

const COPY = RETARGETING_COPY.flow

/** The page of one follow-up, with its steps and the button that turns it on or off. */
export function FlowView({ flow }: { flow: PageFlow }) {
  const { selectedStep, subline, statusOf, numbers, ads } = useRetargeting()
  const { press, notice } = useHeldPress()
  const [picking, setPicking] = useState(false)
  const side = useRef<HTMLElement>(null)
  const selected = selectedStep(flow)
  const status = statusOf(flow)

  function select(index: number) {
    flushSync(() => retargeting().selectStep(flow.id, index))
    // On a narrow page, the panel is below all steps, where the change would not be visible.
    side.current?.scrollIntoView({ block: 'nearest' })
  }

  const pickTrigger = async (choice: EventChoice) =>
    notifyResult(await retargeting().setTrigger(flow.id, choice), 'flow_trigger')

  return (
    <PageInner width="wide">
      <PageHead
        back={<PageBack to={ROUTES.retargeting} label={COPY.back} className="mt-0.5" />}
        crumbs={[{ label: RETARGETING_COPY.title, to: ROUTES.retargeting }, { label: flow.name }]}
        sub={
          <span className="mt-1 flex items-start gap-2.5">
            <Badge tone={status === 'live' ? 'green' : 'neutral'}>
              {RETARGETING_COPY.who.status[status]}
            </Badge>
            <span className="min-w-0">{subline(flow)}</span>
          </span>
        }
        actions={
          <>
            {!isAdsFlow(flow) && flow.steps.length > 0 && (
              <label className="mr-3 flex items-center gap-2.5 text-14 text-ink-2">
                {COPY.numbers}
                <Switch checked={numbers} onCheckedChange={() => retargeting().toggleNumbers()} />
              </label>
            )}
            <PressGuard meaning={status}>
              <FlowPress flow={flow} press={press} />
            </PressGuard>
          </>
        }
      />
      {notice}
      {!isAdsFlow(flow) && <SenderNotice className="mb-4" />}
      <div className="flex min-h-[calc(100vh-280px)] items-start gap-6 @max-[860px]/page:flex-col">
        <div className="flex min-w-0 flex-1 flex-col self-stretch">
          <FlowCanvas
            currency={ads?.currency}
            flow={flow}
            selected={selected}
            numbers={numbers}
            onSelect={select}
            onPickTrigger={() => setPicking(true)}
          />
        </div>
        {flow.steps.length > 0 && <FlowSide ref={side} flow={flow} selected={selected} />}
      </div>
      <EventPickerDialog
        open={picking}
        onClose={() => setPicking(false)}
        onPick={(choice) => void pickTrigger(choice)}
      />
    </PageInner>
  )
}

interface FlowPressProps {
  flow: PageFlow
  press: ReturnType<typeof useHeldPress>['press']
}

/** The button for the flow's current state. */
function FlowPress({ flow, press }: FlowPressProps) {
  const { isLive } = useRetargeting()
  const dryRun = usePlivan(({ session }) => session?.metaDryRun === true)
  const running = useIsRunningAds(flow.id)
  const saveOpenWords = useSaveOpenWords(flow)
  const { id } = flow

  if (isAdsFlow(flow) && !isMadeOnMeta(flow)) {
    const again = () => retargeting().runAds(id, { dryRun })
    return (
      <Button
        // The key keeps “Turn off”, which replaces this button, from inheriting its focus and the
        // next Enter.
        key="run"
        variant="primary"
        disabled={running}
        onClick={() => void press({ again, action: COPY.approveRun, source: 'flow_run' })}
      >
        <LoadingButton isLoading={running} loadingText={COPY.running}>
          <Icon name="megaphone" />
          {COPY.runAds}
        </LoadingButton>
      </Button>
    )
  }
  if (isLive(id)) {
    const again = () => retargeting().turnOff(id)
    return (
      <Button onClick={() => void press({ again, action: COPY.turnOff, source: 'flow_off' })}>
        <Icon name="pause" />
        {COPY.turnOff}
      </Button>
    )
  }
  async function turnOn() {
    if (!(await saveOpenWords())) return
    const again = () => retargeting().turnOn(id)
    await press({ again, action: COPY.approve, source: 'flow_on' })
  }
  return (
    <Button variant="primary" onClick={() => void turnOn()}>
      <Icon name="zap" />
      {COPY.turnOn}
    </Button>
  )
}
