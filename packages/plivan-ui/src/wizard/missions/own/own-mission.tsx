import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { use, useState } from 'react'
import { useNavigate } from 'react-router'
import { ROUTES } from '../../../core/routes.ts'
import { useChatPageName } from '../../../frame/use-face.ts'
import { Button } from '../../../kit/buttons/button.tsx'
import { Chips } from '../../../kit/fields/chip.tsx'
import { Field } from '../../../kit/fields/field.tsx'
import { Textarea } from '../../../kit/fields/textarea.tsx'
import { startFailure, startTicket } from '../../../work/start/start-ticket.ts'
import { HintChip } from '../frame/hint-chip.tsx'
import { MissionShell } from '../frame/mission-shell.tsx'
import type { MissionStep } from '../frame/mission-step.ts'
import { MissionTrailContext } from '../frame/mission-trail.ts'
import type { MissionViewProps } from '../frame/mission-view.ts'
import { DoneView } from '../frame/result.tsx'
import { StepForm } from '../frame/step-form.tsx'
import { Summary } from '../frame/summary.tsx'
import { missionDefinition, presetStep } from '../mission-definition.ts'
import { missionsCopy } from '../missions-copy.ts'
import { type OwnState, ownCard, ownTicketBody, stepsOf } from './own-ticket.ts'

const { own: COPY, frame: FRAME } = missionsCopy

/** The properties of this mission's ticket in product events. */
const FACTS = {
  origin: 'own_mission',
  kind: 'own',
  auto_execute: false,
  has_project: false,
  attachment_count: 0,
}

/** Creates a task in the operator's own words. The task then waits to be started. */
export function OwnMission({ preset, onClose, onFinish }: MissionViewProps) {
  const { title = '', from } = preset
  const trail = use(MissionTrailContext)
  const navigate = useNavigate()
  const page = useChatPageName()
  const [state, setState] = useState<OwnState>({ title, steps: '', due: COPY.dues[1] })
  const [ticket, setTicket] = useState<TicketSummary>()
  const steps = stepsOf(state)

  async function file() {
    const filed = await startTicket(ownTicketBody(state, { labels: from ? [from] : [] }), FACTS)
    if (!filed) return
    trail.setState({ taskCreated: true })
    setTicket(filed)
    preset.onDone?.(ownCard(state, filed, from))
  }

  const finish = (again: boolean) => onFinish(ticket && ownCard(state, ticket, from), again)

  const side = (
    <Summary
      title={COPY.side}
      rows={[
        { label: COPY.rows.title, value: state.title.trim() || '-' },
        { label: COPY.rows.steps, value: steps.length > 0 ? steps.join(', ') : COPY.none },
        { label: COPY.rows.due, value: state.due },
      ]}
    />
  )

  const missionSteps: MissionStep[] = [
    {
      main: (
        <StepForm title={COPY.title} sub={COPY.sub}>
          <Field label={COPY.titleLabel} htmlFor="mission-task">
            <Textarea
              id="mission-task"
              rows={3}
              placeholder={COPY.placeholder}
              value={state.title}
              onChange={({ target }) => setState({ ...state, title: target.value })}
            />
          </Field>
        </StepForm>
      ),
      side,
      primary: COPY.toSteps,
      valid: state.title.trim() !== '',
    },
    {
      main: (
        <StepForm title={COPY.stepsTitle} sub={COPY.stepsSub}>
          <Field label={COPY.stepsLabel} htmlFor="mission-steps">
            <Textarea
              id="mission-steps"
              rows={6}
              value={state.steps}
              onChange={({ target }) => setState({ ...state, steps: target.value })}
            />
          </Field>
          <Field label={COPY.due}>
            <Chips role="group" aria-label={COPY.due}>
              {COPY.dues.map((due) => (
                <HintChip
                  key={due}
                  label={due}
                  selected={due === state.due}
                  onSelect={() => setState({ ...state, due })}
                />
              ))}
            </Chips>
          </Field>
        </StepForm>
      ),
      side,
      primary: COPY.file,
      valid: state.title.trim() !== '',
      work: { title: COPY.filing, run: file },
      done: ticket && (
        <DoneView title={COPY.filed} sub={COPY.filedSub(ticket.number, page)}>
          <Button
            onClick={() => {
              finish(false)
              void navigate(ROUTES.task(ticket.id))
            }}
            className="self-start"
          >
            {COPY.open}
          </Button>
        </DoneView>
      ),
      doneLabel: FRAME.done,
      // Pressing the button again would create a second task.
      locked: ticket !== undefined,
    },
  ]

  return (
    <MissionShell
      {...missionDefinition('own')}
      steps={missionSteps}
      initialStep={presetStep(preset)}
      onClose={onClose}
      onFinish={finish}
      failed={(cause) => startFailure(cause, COPY.failed)}
    />
  )
}
