import { FlowSteps } from './step-strip-flow.tsx'
import type { StepsProps } from './step-strip-list.tsx'
import { PlanSteps } from './step-strip-plan.tsx'
import { WizardSteps } from './step-strip-wizard.tsx'

const STRIPS = { wizard: WizardSteps, flow: FlowSteps, plan: PlanSteps }

type StepsStripProps = StepsProps & { variant?: keyof typeof STRIPS }

export function StepsStrip({ variant = 'wizard', ...rest }: StepsStripProps) {
  const Strip = STRIPS[variant]
  return <Strip {...rest} />
}
