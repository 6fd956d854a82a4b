import { BrowserWait } from '../../kit/layers/browser-wait.tsx'
import { AUTH_COPY } from '../auth-copy.ts'
import type { SignInFlow } from '../flow/use-sign-in.ts'
import { EmailField } from '../step/email-field.tsx'
import { Acts, NextButton, Step } from '../step/step.tsx'

export function ForgotStep({ flow }: { flow: SignInFlow }) {
  const copy = AUTH_COPY.forgot
  return (
    <Step
      title={copy.title}
      body={copy.body}
      onSubmit={() => void flow.submitForgot()}
      state={flow}
      acts={
        <Acts back={flow.back}>
          <NextButton disabled={flow.busy}>{copy.next}</NextButton>
        </Acts>
      }
    >
      <EmailField flow={flow} error={flow.error} arrival />
      {flow.notice && (
        <BrowserWait
          url={flow.notice.page}
          title={flow.notice.text}
          note={copy.desktopNote}
          onCancel={flow.backToLogin}
          cancelLabel={copy.backToLogin}
        />
      )}
    </Step>
  )
}
