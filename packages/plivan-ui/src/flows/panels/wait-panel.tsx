import { WAIT_UNITS } from '@plivan/contract/records/flow.ts'
import { type FocusEvent, useId, useState } from 'react'
import { Field } from '../../kit/fields/field.tsx'
import { hasLeftField } from '../../kit/fields/has-left-field.ts'
import { Input } from '../../kit/fields/input.tsx'
import {
  Select,
  SelectContent,
  SelectItem,
  SelectTrigger,
  SelectValue,
} from '../../kit/fields/select.tsx'
import { Bench, Panel } from '../canvas/parts.tsx'
import { retargeting } from '../entry/retargeting.ts'
import { notifyResult } from '../notify.tsx'
import type { PageFlow, StepOf, WaitUnit } from '../records/page-flow.ts'
import { amountOf, delayOf } from '../records/wait-words.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'

const COPY = RETARGETING_COPY.side.wait

interface WaitPanelProps {
  flow: PageFlow
  step: StepOf<'wait'>
  index: number
}

export function WaitPanel({ flow, step, index }: WaitPanelProps) {
  const amountId = useId()
  const unitId = useId()
  // The amount and the unit are saved together. Otherwise, a change from "1 hour" to "2 days" would
  // store "2 hours" in between.
  const [changed, setChanged] = useState<{ typed: string; unit: WaitUnit }>()
  const [isChoosing, setIsChoosing] = useState(false)
  const { typed, unit } = changed ?? { typed: String(step.n), unit: step.unit }

  async function commit(next = unit) {
    const n = amountOf(typed, next)
    const written = { typed: String(n), unit: next }
    setChanged(written)
    if (n !== step.n || next !== step.unit) {
      notifyResult(await retargeting().setWait(flow.id, index, n, next), 'flow_wait')
    }
    // Shows the stored wait again, unless the operator has continued typing.
    setChanged((now) => (now === written ? undefined : now))
  }

  function leave(event: FocusEvent) {
    if (!changed || isChoosing || !hasLeftField(event)) return
    if (!event.currentTarget.contains(event.relatedTarget)) void commit()
  }

  return (
    <Panel title={COPY.title} kind="wait">
      <div onBlur={leave} className="grid grid-cols-2 gap-3">
        <Field label={COPY.amount} htmlFor={amountId}>
          <Input
            id={amountId}
            inputMode="decimal"
            autoComplete="off"
            value={typed}
            onChange={({ target }) => setChanged({ typed: target.value, unit })}
            onKeyDown={({ key }) => key === 'Enter' && void commit()}
          />
        </Field>
        <Field label={COPY.unit} htmlFor={unitId}>
          <Select
            value={unit}
            onOpenChange={setIsChoosing}
            onValueChange={(value) => {
              const next = WAIT_UNITS.find((known) => known === value)
              if (next) void commit(next)
            }}
          >
            <SelectTrigger id={unitId}>
              <SelectValue />
            </SelectTrigger>
            <SelectContent>
              {WAIT_UNITS.map((known) => (
                <SelectItem key={known} value={known}>
                  {known}
                </SelectItem>
              ))}
            </SelectContent>
          </Select>
        </Field>
      </div>
      <Bench icon="info">{COPY.bench(delayOf(step))}</Bench>
    </Panel>
  )
}
