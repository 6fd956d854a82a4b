import type { SignInFlow, WhoFlow } from '../flow/use-sign-in.ts'
import { CompanyDoneStep, CompanyStep, JoinStep, WorkCodeStep } from '../start/company-steps.tsx'
import { LinkStep } from '../start/link-step.tsx'
import { WhatStep } from '../start/what-step.tsx'
import { YouStep } from '../start/you-step.tsx'
import { EmailStep, LoginStep, NameStep } from './account-steps.tsx'
import { CheckStep } from './code-step.tsx'
import { ForgotSentStep, ForgotStep, ResetStep } from './password-steps.tsx'

interface StepScreenProps {
  flow: SignInFlow
  who: WhoFlow
  onGoogle: () => void
}

export function StepScreen({ flow, who, onGoogle }: StepScreenProps) {
  switch (flow.step) {
    case 'name':
      return <NameStep flow={flow} />
    case 'email':
      if (flow.mode === 'login') return <LoginStep flow={flow} onGoogle={onGoogle} />
      return <EmailStep flow={flow} onGoogle={onGoogle} />
    case 'check':
      return <CheckStep flow={flow} />
    case 'forgot':
      return <ForgotStep flow={flow} />
    case 'forgotSent':
      return <ForgotSentStep flow={flow} />
    case 'reset':
      return <ResetStep flow={flow} />
    case 'you':
      return <YouStep flow={flow} who={who} />
    case 'workCode':
      return <WorkCodeStep flow={flow} who={who} />
    case 'company':
      return <CompanyStep flow={flow} who={who} />
    case 'join':
      return <JoinStep flow={flow} who={who} />
    case 'companyDone':
      return <CompanyDoneStep flow={flow} who={who} />
    case 'what':
      return <WhatStep flow={flow} />
    case 'link':
      return <LinkStep flow={flow} />
  }
}
