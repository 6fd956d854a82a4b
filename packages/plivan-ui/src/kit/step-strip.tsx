import { FlowSteps } from './step-strip-flow.tsx'
import { PlanSteps } from './step-strip-plan.tsx'
import type { StepListProps } from './step-strip-state.ts'
import { WizardSteps } from './step-strip-wizard.tsx'

const STRIPS = { wizard: WizardSteps, flow: FlowSteps, plan: PlanSteps }

type StepsStripProps = StepListProps & { variant?: keyof typeof STRIPS }

export function StepsStrip({ variant = 'wizard', ...rest }: StepsStripProps) {
  const Strip = STRIPS[variant]
  return <Strip {...rest} />
}
