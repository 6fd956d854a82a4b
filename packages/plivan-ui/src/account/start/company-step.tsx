import { Field } from '../../kit/fields/field.tsx'
import { Input } from '../../kit/fields/input.tsx'
import { AUTH_COPY } from '../auth-copy.ts'
import { COMPANY_POSITION } from '../flow/steps.ts'
import type { WhoFlow } from '../flow/use-sign-in.ts'
import { Around, ErrorLine, ErrorText } from '../step/parts.tsx'
import { Acts, NextButton, Step } from '../step/step.tsx'

export function CompanyStep({ who }: { who: WhoFlow }) {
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
        <Acts back={who.toWho} count={COMPANY_POSITION}>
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
