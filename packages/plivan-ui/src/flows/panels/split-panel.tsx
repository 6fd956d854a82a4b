import { KeyValues, Panel } from '../canvas/parts.tsx'
import type { StepOf } from '../records/page-flow.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'

const COPY = RETARGETING_COPY.side.split

export const SplitPanel = ({ step }: { step: StepOf<'split'> }) => (
  <Panel title={COPY.title} badge={COPY.badge} kind="split">
    <KeyValues
      rows={[
        [COPY.question, step.title],
        [COPY.yes, step.yes],
        [COPY.no, step.no],
      ]}
    />
  </Panel>
)
