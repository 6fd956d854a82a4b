import type { SignInFlow, WhoFlow } from '../flow/use-sign-in.ts'
import { CompanyDoneStep } from '../start/company-done-step.tsx'
import { CompanyStep } from '../start/company-step.tsx'
import { JoinStep } from '../start/join-step.tsx'
import { LinkStep } from '../start/link-step.tsx'
import { WhatStep } from '../start/what-step.tsx'
import { WorkCodeStep } from '../start/work-code-step.tsx'
import { YouStep } from '../start/you-step.tsx'
import { CheckStep } from './check-step.tsx'
import { EmailStep } from './email-step.tsx'
import { ForgotSentStep } from './forgot-sent-step.tsx'
import { ForgotStep } from './forgot-step.tsx'
import { LoginStep } from './login-step.tsx'
import { NameStep } from './name-step.tsx'
import { ResetStep } from './reset-step.tsx'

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
      return <WorkCodeStep who={who} />
    case 'company':
      return <CompanyStep who={who} />
    case 'join':
      return <JoinStep who={who} />
    case 'companyDone':
      return <CompanyDoneStep flow={flow} who={who} />
    case 'what':
      return <WhatStep flow={flow} />
    case 'link':
      return <LinkStep flow={flow} />
  }
}
