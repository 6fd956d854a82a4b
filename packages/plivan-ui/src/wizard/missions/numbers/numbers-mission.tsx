import { useState } from 'react'
import { useNavigate } from 'react-router'
import type { ActionResult } from '../../../core/actions/action-result.ts'
import { errorMessage } from '../../../core/errors/api-error.ts'
import { useSuggestions } from '../../../suggestions/entry/suggestions.ts'
import { openGenerateWith } from '../../../work/start/chat-arrival.ts'
import type { OtherCard } from '../../entry/missions.ts'
import { MissionShell } from '../frame/mission-shell.tsx'
import type { MissionStep } from '../frame/mission-step.ts'
import type { MissionViewProps } from '../frame/mission-view.ts'
import { Summary } from '../frame/summary.tsx'
import { missionDefinition, presetStep } from '../mission-definition.ts'
import { missionsCopy } from '../missions-copy.ts'
import { NextStep, Outcome } from './next-step.tsx'
import { weekReadOf } from './week-read.ts'
import { useWeekInsights, useWhyBullets } from './week-reads.ts'
import { WeekStep, weekMoney } from './week-step.tsx'
import { WhyStep } from './why-step.tsx'

const { numbers: COPY, frame: FRAME } = missionsCopy

/** Shows the week's ad figures, and carries out one suggestion. */
export function NumbersMission({ preset, onClose, onFinish }: MissionViewProps) {
  const navigate = useNavigate()
  const { remote: week, reload } = useWeekInsights()
  const why = useWhyBullets(week.state === 'ready')
  const suggestions = useSuggestions()
  const { list, adapter } = suggestions
  const [pickedId, setPickedId] = useState<string>()
  const [outcome, setOutcome] = useState<Extract<ActionResult, { ok: true }> & { title: string }>()

  const read = week.state === 'ready' ? weekReadOf(week.data) : undefined
  const money = weekMoney(week.state === 'ready' ? week.data.currency : undefined)
  const picked = list.find(({ id }) => id === pickedId) ?? list[0]

  const card = (): OtherCard | undefined =>
    read && {
      type: 'numbers',
      title: COPY.cardTitle(money(read.total)),
      sub: outcome?.title ?? COPY.cardSub,
      col: 'done',
      source: preset.from,
    }

  async function doIt() {
    if (!picked) throw new Error(COPY.nothingNext)
    const result = await adapter.accept(picked.id)
    if (!result.ok) throw 'error' in result ? result.error : new Error(COPY.nothingHappened)
    if (result.kind === 'task') {
      onFinish(card(), false)
      await openGenerateWith(navigate, result.view.title)
    } else setOutcome({ ...result, title: result.view.title })
  }

  const side = read && (
    <Summary
      title={COPY.side}
      rows={[
        { label: COPY.cells.sales, value: money(read.total) },
        { label: COPY.cells.spend, value: money(read.spend) },
        { label: COPY.cells.purchases, value: String(read.orders) },
      ]}
      note={read.best && COPY.best(read.best.d, money(read.best.v))}
    />
  )

  const steps: MissionStep[] = [
    {
      main: <WeekStep week={week} onRetry={reload} />,
      side,
      primary: COPY.toWhy,
      valid: read !== undefined,
    },
    {
      main: <WhyStep why={why.remote} onRetry={why.reload} />,
      side,
      primary: COPY.toNext,
    },
    {
      main: <NextStep suggestions={suggestions} picked={picked} onPick={setPickedId} />,
      side,
      primary: picked || outcome ? COPY.doIt : FRAME.done,
      // Without a suggestion the mission ends here.
      ...((picked || outcome) && { work: { title: COPY.doing, run: doIt } }),
      done: outcome && <Outcome {...outcome} />,
      doneLabel: FRAME.done,
      locked: outcome !== undefined,
    },
  ]

  return (
    <MissionShell
      {...missionDefinition('numbers')}
      steps={steps}
      initialStep={presetStep(preset)}
      onClose={onClose}
      onFinish={(again) => onFinish(card(), again)}
      failed={errorMessage}
    />
  )
}
