import { type ReactNode, useState } from 'react'
import { getTransport } from '../../core/transport/transport.ts'
import { BrowserWait } from '../../kit/layers/browser-wait.tsx'
import { AUTH_COPY } from '../auth-copy.ts'
import { CODE_LENGTH } from './code-digits.ts'
import { CodeInput } from './code-input.tsx'
import { Around, ErrorLine, LeadIcon, ResendButton } from './parts.tsx'
import { Acts, NextButton, Step } from './step.tsx'

interface CodeStepProps {
  title: string
  body: { before: string; after: string }
  sentTo: string
  state: { busy: boolean; error: string | null; resendIn: number; codeGeneration: number }
  count: { index: number; total: number } | null
  onBack: () => void
  onResend: () => void
  onCode: (code: string) => void
  foot?: ReactNode
}

/** Asks for the six digits from a mail, and submits them after the last one. */
export function CodeStep({
  title,
  body,
  sentTo,
  state,
  count,
  onBack,
  onResend,
  onCode,
  foot,
}: CodeStepProps) {
  const { busy, error, resendIn, codeGeneration } = state
  const [typed, setTyped] = useState({ code: '', generation: codeGeneration })
  const code = typed.generation === codeGeneration ? typed.code : ''
  const whole = code.length === CODE_LENGTH
  const { mailPage } = getTransport()

  return (
    <Step
      lead={<LeadIcon name="mail" />}
      title={title}
      body={<Around words={body}>{sentTo}</Around>}
      onSubmit={() => whole && onCode(code)}
      state={state}
      acts={
        <Acts
          back={onBack}
          extra={<ResendButton resendIn={resendIn} busy={busy} onClick={onResend} />}
          count={count}
        >
          <NextButton disabled={busy || !whole}>{AUTH_COPY.next}</NextButton>
        </Acts>
      }
      foot={foot}
    >
      <CodeInput
        key={codeGeneration}
        disabled={busy}
        invalid={error !== null}
        onChange={(next) => setTyped({ code: next, generation: codeGeneration })}
        onComplete={onCode}
      />
      <ErrorLine message={error} />
      {busy && <output className="text-13 text-ink-3">{AUTH_COPY.check.checking}</output>}
      {mailPage && (
        <BrowserWait
          url={mailPage}
          title={AUTH_COPY.demoMail.title}
          note={AUTH_COPY.demoMail.note}
        />
      )}
    </Step>
  )
}
