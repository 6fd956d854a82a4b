import { Badge } from '../../kit/badge.tsx'
import { Field } from '../../kit/field.tsx'
import { Icon } from '../../kit/icon.tsx'
import { Input } from '../../kit/input.tsx'
import { TileIcon } from '../../kit/tile-icon.tsx'
import { AUTH_COPY } from '../auth-copy.ts'
import type { SignInFlow, WhoFlow } from '../flow/use-sign-in.ts'
import { CodeStep } from '../sign-in/code-step.tsx'
import { Around, ErrorLine, ErrorText } from '../sign-in/parts.tsx'
import { Acts, NextButton, Step } from '../sign-in/step.tsx'
import { stepPosition } from '../sign-in/steps.ts'

interface CompanyStepProps {
  flow: SignInFlow
  who: WhoFlow
}

const POSITION = stepPosition('company', 'signup', 'company')

export function WorkCodeStep({ who }: CompanyStepProps) {
  const copy = AUTH_COPY.workCode
  return (
    <CodeStep
      title={copy.title}
      body={copy.body}
      sentTo={who.sentTo ?? ''}
      state={who}
      count={POSITION}
      onBack={who.toWho}
      onResend={() => void who.resend()}
      onCode={(code) => void who.submitCode(code)}
    />
  )
}

export function CompanyStep({ who }: CompanyStepProps) {
  const { busy, error, errorField, routing } = who
  const copy = AUTH_COPY.company
  const errorOf = (field: typeof errorField) =>
    error && errorField === field && <ErrorText>{error}</ErrorText>
  return (
    <Step
      title={copy.title}
      body={<Around words={copy.body}>{routing?.workEmail ?? routing?.email}</Around>}
      onSubmit={() => void who.submitCompany()}
      state={who}
      acts={
        <Acts back={who.toWho} count={POSITION}>
          <NextButton disabled={busy}>{copy.next}</NextButton>
        </Acts>
      }
    >
      <Field label={copy.name} htmlFor="company-name" error={errorOf('name')}>
        <Input
          id="company-name"
          fieldSize="lg"
          autoComplete="organization"
          spellCheck={false}
          data-arrival
          value={who.companyName}
          onChange={(event) => who.setCompanyName(event.target.value)}
        />
      </Field>
      <Field label={copy.website} htmlFor="company-website" error={errorOf('website')}>
        <Input
          id="company-website"
          fieldSize="lg"
          type="url"
          autoComplete="url"
          spellCheck={false}
          placeholder={copy.websitePlaceholder}
          value={who.website}
          onChange={(event) => who.setWebsite(event.target.value)}
        />
      </Field>
      <ErrorLine message={errorField ? null : error} />
    </Step>
  )
}

export function JoinStep({ who }: CompanyStepProps) {
  const { busy, routing } = who
  const copy = AUTH_COPY.join
  if (!routing?.company) return null
  const { domain } = routing.company
  const name = routing.company.name ?? domain
  return (
    <Step
      title={copy.title(name)}
      body={<Around words={{ after: copy.bodyAfter }}>{routing.workEmail ?? routing.email}</Around>}
      onSubmit={() => void who.submitJoin()}
      state={who}
      acts={
        <Acts back={who.toWho} count={POSITION}>
          <NextButton disabled={busy}>{copy.next(name)}</NextButton>
        </Acts>
      }
    >
      <div className="flex items-center gap-3 rounded-md bg-glass-1 p-3 inset-shadow-edge">
        <TileIcon>
          <Icon name="monitor" />
        </TileIcon>
        <div className="min-w-0">
          <div className="truncate font-semibold">{name}</div>
          <div className="truncate text-12 text-ink-3">{domain}</div>
        </div>
      </div>
      <ErrorLine message={who.error} />
    </Step>
  )
}

export function CompanyDoneStep({ flow, who }: CompanyStepProps) {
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
        <Acts count={POSITION}>
          <NextButton disabled={flow.busy}>{copy.next}</NextButton>
        </Acts>
      }
    >
      <ErrorLine message={flow.error} />
    </Step>
  )
}
