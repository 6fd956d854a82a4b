import type { PageFlow, PageStep } from '../records/page-flow.ts'
import { AudiencePanel } from './audience-panel.tsx'
import { BudgetPanel } from './budget-panel.tsx'
import { CreativePanel } from './creative-panel.tsx'
import { EmailPanel } from './email-panel.tsx'
import { SmsPanel } from './sms-panel.tsx'
import { SplitPanel } from './split-panel.tsx'
import { TriggerPanel } from './trigger-panel.tsx'
import { WaitPanel } from './wait-panel.tsx'

interface StepPanelProps {
  flow: PageFlow
  step: PageStep
  index: number
}

/**
 * What can be seen and changed of a step. A panel begins anew when its step has changed, so that its
 * fields always open on what is stored.
 */
export function StepPanel({ flow, step, index }: StepPanelProps) {
  const keyOf = (...parts: unknown[]) => JSON.stringify([flow.id, index, ...parts])
  switch (step.t) {
    case 'email': {
      const id = keyOf(step.title, step.body, step.cta)
      return <EmailPanel key={id} unsentId={id} flow={flow} step={step} index={index} />
    }
    case 'sms': {
      const id = keyOf(step.title, step.body)
      return <SmsPanel key={id} unsentId={id} flow={flow} step={step} index={index} />
    }
    case 'wait':
      return <WaitPanel key={keyOf(step.n, step.unit)} flow={flow} step={step} index={index} />
    case 'trigger':
      return <TriggerPanel flow={flow} step={step} />
    case 'split':
      return <SplitPanel step={step} />
    case 'audience':
      return <AudiencePanel flow={flow} step={step} index={index} />
    case 'creative':
      return <CreativePanel flow={flow} step={step} />
    case 'budget':
      return <BudgetPanel key={keyOf(flow.ads?.dailyBudget)} flow={flow} />
    case 'end':
      return null
  }
}
