import { Button } from '../../kit/buttons/button.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { AUTH_COPY } from '../auth-copy.ts'
import type { SignInFlow } from '../flow/use-sign-in.ts'
import { Around, ErrorLine, LeadIcon, ResendButton } from '../step/parts.tsx'
import { Step } from '../step/step.tsx'

export function ForgotSentStep({ flow }: { flow: SignInFlow }) {
  const copy = AUTH_COPY.forgot
  return (
    <Step
      lead={<LeadIcon name="mail" />}
      title={copy.sentTitle}
      state={flow}
      body={<Around words={copy.sent}>{flow.forgotSentTo ?? flow.email}</Around>}
      acts={
        <div className="flex justify-between">
          <Button
            type="button"
            variant="ghost"
            size="lg"
            className="-ml-4 px-4"
            onClick={flow.backToLogin}
          >
            <Icon name="arrow-left" />
            {copy.backToLogin}
          </Button>
          <ResendButton
            resendIn={flow.resendIn}
            busy={flow.busy}
            onClick={() => void flow.resendForgot()}
          />
        </div>
      }
    >
      <ErrorLine message={flow.error} />
    </Step>
  )
}
