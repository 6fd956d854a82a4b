import type { TriggerDef } from '@plivan/contract/records/flow.ts'
import { useEffect, useState } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import { toast } from '../../kit/layers/toast.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { Skeleton } from '../../kit/progress/skeleton.tsx'
import { num } from '../../lib/figures.ts'
import { type KeyValue, KeyValues, Panel } from '../canvas/parts.tsx'
import { retargeting } from '../entry/retargeting.ts'
import { notifyResult } from '../notify.tsx'
import { isAdsFlow, type PageFlow, type StepOf } from '../records/page-flow.ts'
import { countKey } from '../records/panel.ts'
import type { TriggerChoice } from '../records/trigger-def.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'
import { useRetargeting } from '../use-retargeting.ts'
import { EventPickerDialog } from './event-picker-dialog.tsx'

const COPY = RETARGETING_COPY.side.trigger

interface TriggerPanelProps {
  flow: PageFlow
  step: StepOf<'trigger'>
}

/** Shows who enters the flow, and which event takes them out of it early. */
export const TriggerPanel = ({ flow, step }: TriggerPanelProps) => (
  <Panel title={COPY.title} badge={COPY.badge} kind="trigger">
    {flow.triggerDef && <People trigger={flow.triggerDef} />}
    <KeyValues rows={rowsOf(flow, step)} />
    {!isAdsFlow(flow) && <TriggerChoices flow={flow} step={step} />}
  </Panel>
)

function rowsOf(flow: PageFlow, step: StepOf<'trigger'>): KeyValue[] {
  const { triggerDef, waiting, reached } = flow
  const rules: KeyValue[] = step.sub ? [[COPY.rules, step.sub]] : []
  const skips: KeyValue = [COPY.skips, COPY.skipsValue]
  if (!triggerDef) {
    const now = COPY.nowValue(waiting ?? reached, waiting !== undefined)
    return [[COPY.when, step.title], ...rules, [COPY.now, now], skips]
  }
  const { event, exitEvent } = triggerDef
  return [
    [COPY.when, step.title],
    ...(event === step.title ? [] : [[COPY.event, event, 'code'] as const]),
    ...rules,
    exitEvent
      ? [COPY.exit, exitEvent, 'code']
      : [COPY.exit, asksForOrder(flow) ? COPY.exitOrder : COPY.exitNone],
    skips,
  ]
}

/**
 * Whether the flow checks if a person has ordered, which is the only kind of question. A yes ends
 * the flow, regardless of its exit event.
 */
const asksForOrder = ({ steps }: PageFlow) => steps.some(({ t }) => t === 'split')

function TriggerChoices({ flow, step }: TriggerPanelProps) {
  const { triggerDef } = flow
  const [picking, setPicking] = useState<'start' | 'end'>()

  const write = async (choice: TriggerChoice) =>
    notifyResult(await retargeting().setTrigger(flow.id, choice), 'flow_trigger')

  /** Sets the event that takes people out of the flow early. Null removes it. */
  function setExit(exitEvent: string | null) {
    if (!triggerDef) return
    const { projectId, event } = triggerDef
    if (exitEvent === event) toast.error(COPY.exitIsTrigger, { source: 'flow_exit' })
    else void write({ projectId, event, title: step.title, exitEvent })
  }

  return (
    <div className="flex flex-wrap gap-2">
      <Button className="flex-1" onClick={() => setPicking('start')}>
        <Icon name="zap" />
        {triggerDef ? COPY.change : COPY.choose}
      </Button>
      {triggerDef && (
        <Button className="flex-1" onClick={() => setPicking('end')}>
          <Icon name="flag" />
          {triggerDef.exitEvent ? COPY.changeExit : COPY.chooseExit}
        </Button>
      )}
      {triggerDef?.exitEvent && (
        <Button variant="ghost" className="w-full" onClick={() => setExit(null)}>
          {COPY.clearExit}
        </Button>
      )}
      <EventPickerDialog
        open={picking === 'start'}
        onClose={() => setPicking(undefined)}
        current={triggerDef ?? undefined}
        onPick={(choice) => void write(choice)}
      />
      {triggerDef && (
        <EventPickerDialog
          open={picking === 'end'}
          onClose={() => setPicking(undefined)}
          title={COPY.exitPickerTitle}
          sub={COPY.exitPickerSub}
          current={
            triggerDef.exitEvent
              ? { projectId: triggerDef.projectId, event: triggerDef.exitEvent }
              : undefined
          }
          projectId={triggerDef.projectId}
          lockProject
          onPick={({ projectId, event }) => {
            if (projectId === triggerDef.projectId) setExit(event)
          }}
        />
      )}
    </div>
  )
}

/**
 * Shows how many people the trigger would reach, which helps to judge whether the flow is
 * worthwhile.
 */
function People({ trigger }: { trigger: TriggerDef }) {
  const { panel } = useRetargeting()
  const { projectId, event } = trigger
  useEffect(() => void retargeting().loadPanelPeopleCount({ projectId, event }), [projectId, event])
  const people = panel?.counts[countKey(trigger)]

  if (people?.status === 'error') {
    return (
      <div
        role="alert"
        className="flex min-h-17 items-center gap-3 rounded-md bg-red-tint px-4 py-2"
      >
        <span className="min-w-0 flex-1 text-13 text-ink-1">{people.error}</span>
        <Button
          variant="ghost"
          size="sm"
          onClick={() => void retargeting().loadPanelPeopleCount(trigger, true)}
        >
          {RETARGETING_COPY.side.picker.retry}
        </Button>
      </div>
    )
  }
  if (people?.status !== 'ready') return <Skeleton className="h-17 shrink-0 rounded-md" />
  const { count, days } = people
  if (count === null) return null
  return (
    <div className="flex min-h-17 items-center gap-3.5 rounded-md bg-glass-1 px-4 py-3">
      <Icon name="users" className="text-ink-3" />
      <p className="text-12 text-ink-3">
        <span className="block text-20 font-semibold text-ink-1 tabular-nums">
          {num(count)} {count === 1 ? 'person' : 'people'}
        </span>
        {COPY.people(days)}
      </p>
    </div>
  )
}
