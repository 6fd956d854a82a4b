import { AUTH_COPY } from '../auth-copy.ts'
import { COMPANY_POSITION } from '../flow/steps.ts'
import type { WhoFlow } from '../flow/use-sign-in.ts'
import { CodeStep } from '../step/code-step.tsx'

export function WorkCodeStep({ who }: { who: WhoFlow }) {
  const copy = AUTH_COPY.workCode
  return (
    <CodeStep
      title={copy.title}
      body={copy.body}
      sentTo={who.sentTo ?? ''}
      state={who}
      count={COMPANY_POSITION}
      onBack={who.toWho}
      onResend={() => void who.resend()}
      onCode={(code) => void who.submitCode(code)}
    />
  )
}
