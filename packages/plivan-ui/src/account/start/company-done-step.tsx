import { Badge } from '../../kit/look/badge.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { AUTH_COPY } from '../auth-copy.ts'
import { COMPANY_POSITION } from '../flow/steps.ts'
import type { SignInFlow, WhoFlow } from '../flow/use-sign-in.ts'
import { ErrorLine } from '../step/parts.tsx'
import { Acts, NextButton, Step } from '../step/step.tsx'

interface CompanyDoneStepProps {
  flow: SignInFlow
  who: WhoFlow
}

export function CompanyDoneStep({ flow, who }: CompanyDoneStepProps) {
  const copy = AUTH_COPY.companyDone
  const company = who.routing?.company
  if (!company) return null
  const name = company.name ?? company.domain
  return (
    <Step
      lead={
        <Badge tone="green" shape="pill">
          <Icon name="check-circle" />
          {flow.joined ? copy.joined(name) : copy.setUp}
        </Badge>
      }
      title={copy.title(name)}
      body={copy.body(company.domain)}
      onSubmit={() => void flow.enterCompany()}
      state={flow}
      acts={
        <Acts count={COMPANY_POSITION}>
          <NextButton disabled={flow.busy}>{copy.next}</NextButton>
        </Acts>
      }
    >
      <ErrorLine message={flow.error} />
    </Step>
  )
}
