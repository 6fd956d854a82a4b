import { use, useEffect } from 'react'
import { creditsAdapter } from '../../../account/entry/credits.ts'
import { errorCodeOf, track } from '../../../core/analytics/track.ts'
import { useUiStore } from '../../../frame/ui-store.ts'
import { Button } from '../../../kit/buttons/button.tsx'
import { Dialog, DialogContent, focusDialog } from '../../../kit/layers/dialog.tsx'
import { PressGuard } from '../../../kit/layers/press-guard.tsx'
import { toast } from '../../../kit/layers/toast.tsx'
import { Icon, type IconName } from '../../../kit/look/icon.tsx'
import { num } from '../../../lib/figures.ts'
import type { MissionId } from '../../entry/missions.ts'
import { missionsCopy } from '../missions-copy.ts'
import { GoOnContext } from './go-on.ts'
import { MissionHead } from './mission-head.tsx'
import type { MissionStep } from './mission-step.ts'
import { MissionTrailContext } from './mission-trail.ts'
import { StepView } from './step-view.tsx'
import { useMissionFlow } from './use-mission-flow.ts'
import { WorkScreen } from './work-screen.tsx'

const COPY = missionsCopy.frame

interface MissionShellProps {
  kind: MissionId
  name: string
  icon: IconName
  /** The names of the steps. */
  names: readonly string[]
  steps: readonly MissionStep[]
  initialStep?: number | undefined
  /** The label of a button at the end that starts the same mission again. */
  again?: string | undefined
  onFinish: (again: boolean) => void
  onClose: (via: string) => void
  /** Says why a step's work failed. Empty if the mission shows the reason itself. */
  failed?: (cause: unknown) => string
}

/** The window of every mission: its steps, the current question, and the buttons to move on. */
export function MissionShell(props: MissionShellProps) {
  const { kind, name, icon, names, steps, initialStep, again, onFinish, onClose } = props
  const flow = useMissionFlow({
    steps,
    initialStep,
    mission: kind,
    canSpend: (credits) => creditsAdapter.get().can(credits),
    onShort: (credits) => useUiStore.getState().openBuyCredits('mission', credits),
    onFinish: () => onFinish(false),
    onWorkFailed: (cause, step) => tellFailure(props, cause, step),
  })
  const { step, phase, current, cost } = flow
  const isOver = flow.isLast && phase === 'done'

  const trail = use(MissionTrailContext)
  useEffect(() => trail.setState({ step, phase }), [trail, step, phase])

  /** Closing the last view counts as pressing its button: the operator has seen the outcome. */
  const leave = (via: string) => (isOver && flow.valid ? onFinish(false) : onClose(via))

  return (
    <Dialog open onOpenChange={(open) => !open && leave('escape')}>
      <DialogContent
        size="2xl"
        flush
        showClose={false}
        aria-describedby={undefined}
        onOpenAutoFocus={focusDialog}
        // A click outside the dialog would discard the operator's choices.
        onInteractOutside={(event) => event.preventDefault()}
        className="h-[min(712px,calc(100dvh-56px))] max-w-modal-xl"
      >
        <PressGuard meaning={`${step} ${phase}`}>
          <MissionHead
            name={name}
            icon={icon}
            names={names}
            done={isOver ? names.length : step - 1}
            onEnter={flow.canBack ? flow.enter : undefined}
            onClose={() => leave('close')}
          />
          <div className="flex min-h-0 flex-1">
            <GoOnContext value={flow.next}>
              <StepView step={step} phase={phase}>
                {phase === 'form' && current.main}
                {phase === 'working' && current.work && <WorkScreen work={current.work} />}
                {phase === 'done' && current.done}
              </StepView>
            </GoOnContext>
            {current.side && (
              <aside className="w-74 shrink-0 overflow-y-auto bg-glass-1 shadow-hairline-l">
                {current.side}
              </aside>
            )}
          </div>
          <div className="flex h-17 shrink-0 items-center justify-between gap-4 px-6 shadow-hairline-t">
            <span className="min-w-0 text-13 text-ink-3">
              {isOver && again ? (
                <Button variant="ghost" onClick={() => onFinish(true)} className="-ml-4">
                  <Icon name="refresh" />
                  {again}
                </Button>
              ) : (
                flow.canBack && (
                  <Button variant="ghost" onClick={flow.back} className="-ml-4">
                    <Icon name="arrow-left" />
                    {COPY.back}
                  </Button>
                )
              )}
              {phase === 'working' && current.work?.run && COPY.goesOn}
            </span>
            <Button
              variant={cost > 0 ? 'gen' : 'primary'}
              disabled={!flow.valid}
              cost={cost > 0 ? num(cost) : undefined}
              onClick={flow.next}
            >
              {(phase === 'done' && current.doneLabel) || current.primary}
            </Button>
          </div>
        </PressGuard>
      </DialogContent>
    </Dialog>
  )
}

function tellFailure({ kind, failed }: MissionShellProps, cause: unknown, step: number) {
  const words = failed ? failed(cause) : missionsCopy.task.failed
  if (words) toast.error(words, { source: 'missions_work_failed', error: cause })
  track('mission_work_failed', {
    mission: kind,
    step,
    error_code: missionErrorCode(cause),
    shown_as: words ? 'toast' : 'inline',
  })
}

/** The error code of a failed request or action. */
function missionErrorCode(cause: unknown) {
  const code = cause instanceof Error && 'code' in cause ? cause.code : undefined
  return errorCodeOf(cause) ?? (typeof code === 'string' ? code : 'UNKNOWN')
}
