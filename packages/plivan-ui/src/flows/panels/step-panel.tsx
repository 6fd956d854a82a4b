import type { PageFlow, PageStep } from '../records/page-flow.ts'
import { AudiencePanel } from './audience-panel.tsx'
import { BudgetPanel } from './budget-panel.tsx'
import { CreativePanel } from './creative-panel.tsx'
import { EmailPanel } from './email-panel.tsx'
import { messageKey } from './open-words.ts'
import { SmsPanel } from './sms-panel.tsx'
import { SplitPanel } from './split-panel.tsx'
import { TriggerPanel } from './trigger-panel.tsx'
import { WaitPanel } from './wait-panel.tsx'

interface StepPanelProps {
  flow: PageFlow
  step: PageStep
  index: number
}

/** The details and settings of a step. */
export function StepPanel({ flow, step, index }: StepPanelProps) {
  switch (step.t) {
    case 'email':
      return (
        <EmailPanel key={messageKey(flow, index, step)} flow={flow} step={step} index={index} />
      )
    case 'sms':
      return <SmsPanel key={messageKey(flow, index, step)} flow={flow} step={step} index={index} />
    case 'wait':
      return <WaitPanel key={index} flow={flow} step={step} index={index} />
    case 'trigger':
      return <TriggerPanel flow={flow} step={step} />
    case 'split':
      return <SplitPanel step={step} />
    case 'audience':
      return <AudiencePanel flow={flow} step={step} index={index} />
    case 'creative':
      return <CreativePanel flow={flow} step={step} />
    case 'budget':
      return <BudgetPanel flow={flow} />
    case 'end':
      return null
  }
}
