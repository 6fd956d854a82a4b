import type { Ref } from 'react'
import { AiNote } from '../../kit/text/note.tsx'
import type { PageFlow } from '../records/page-flow.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'
import { StepPanel } from './step-panel.tsx'

interface FlowSideProps {
  ref?: Ref<HTMLElement>
  flow: PageFlow
  selected: number
}

/** The panel of the open step, and the reason for the flow's design. */
export function FlowSide({ ref, flow, selected }: FlowSideProps) {
  // A colleague may have removed steps.
  const index = flow.steps[selected] ? selected : 0
  const step = flow.steps[index]
  return (
    // Stays visible next to the steps, and is never taller than the page.
    <aside
      ref={ref}
      className="sticky top-7 flex max-h-[calc(100vh-236px)] min-h-80 w-100 shrink-0 flex-col gap-4 @max-[860px]/page:static @max-[860px]/page:max-h-none @max-[860px]/page:w-full"
    >
      {step && <StepPanel flow={flow} step={step} index={index} />}
      {flow.why && (
        <AiNote size="sm" className="shrink-0 px-4">
          <b className="font-semibold">{RETARGETING_COPY.flow.why}</b> {flow.why}
        </AiNote>
      )}
    </aside>
  )
}
