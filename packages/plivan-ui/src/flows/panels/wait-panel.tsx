import { WAIT_UNITS } from '@plivan/contract/records/flow.ts'
import { useId, useState } from 'react'
import { Field } from '../../kit/fields/field.tsx'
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
  const [typed, setTyped] = useState(String(step.n))

  async function commit(unit: WaitUnit) {
    const n = amountOf(typed)
    setTyped(String(n))
    if (n === step.n && unit === step.unit) return
    notifyResult(await retargeting().setWait(flow.id, index, n, unit), 'flow_wait')
  }

  return (
    <Panel title={COPY.title} kind="wait">
      <div className="grid grid-cols-2 gap-3">
        <Field label={COPY.amount} htmlFor={amountId}>
          <Input
            id={amountId}
            inputMode="decimal"
            autoComplete="off"
            value={typed}
            onChange={({ target }) => setTyped(target.value)}
            onBlur={() => void commit(step.unit)}
            onKeyDown={({ key, currentTarget }) => key === 'Enter' && currentTarget.blur()}
          />
        </Field>
        <Field label={COPY.unit} htmlFor={unitId}>
          <Select
            value={step.unit}
            onValueChange={(value) => {
              const unit = WAIT_UNITS.find((known) => known === value)
              if (unit) void commit(unit)
            }}
          >
            <SelectTrigger id={unitId}>
              <SelectValue />
            </SelectTrigger>
            <SelectContent>
              {WAIT_UNITS.map((unit) => (
                <SelectItem key={unit} value={unit}>
                  {unit}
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
