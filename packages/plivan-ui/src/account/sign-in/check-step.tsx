import { useReadOnReturn } from '../../core/reads/use-read-on-return.ts'
import { AUTH_COPY } from '../auth-copy.ts'
import { stepPosition } from '../flow/steps.ts'
import type { SignInFlow } from '../flow/use-sign-in.ts'
import { CodeStep } from '../step/code-step.tsx'
import { TextLink } from '../step/parts.tsx'

/** Waits for the code, or for the link in the same mail. */
export function CheckStep({ flow }: { flow: SignInFlow }) {
  const copy = AUTH_COPY.check
  useReadOnReturn(flow.lookForLink)
  return (
    <CodeStep
      title={copy.title}
      body={copy.body}
      sentTo={flow.sentTo ?? flow.email}
      state={flow}
      count={stepPosition('check', flow.mode)}
      onBack={flow.back}
      onResend={() => void flow.resend()}
      onCode={(code) => void flow.submitCode(code)}
      foot={
        <>
          {copy.openedLead}{' '}
          <TextLink disabled={flow.busy} onClick={() => void flow.openedLink()}>
            {copy.opened}
          </TextLink>
          {' · '}
          {copy.wrongEmail} <TextLink onClick={flow.changeEmail}>{copy.change}</TextLink>
        </>
      }
    />
  )
}
