import type { EmailChallenge } from '@plivan/contract/records/account.ts'
import type { SessionUser } from '@plivan/contract/records/session.ts'
import { useId, useState } from 'react'
import { api } from '../../core/api/api.ts'
import { errorDetails, errorMessage, isPlivanApiError } from '../../core/errors/api-error.ts'
import { getTransport } from '../../core/transport/transport.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import { Field } from '../../kit/fields/field.tsx'
import { Input } from '../../kit/fields/input.tsx'
import { BrowserWait } from '../../kit/layers/browser-wait.tsx'
import { DialogClose, DialogFooter } from '../../kit/layers/dialog.tsx'
import { useLastShown } from '../../kit/layers/last-shown.ts'
import { notify } from '../../kit/layers/notify.tsx'
import { TitledDialog } from '../../kit/layers/titled-dialog.tsx'
import { submitOn } from '../parts/form.ts'
import { ACCOUNT_COPY } from './account-copy.ts'

const COPY = ACCOUNT_COPY.emailCheck
const CODE_LENGTH = 6

interface EmailCheckDialogProps {
  /** The change to confirm. The dialog is closed while this is null. */
  change: EmailChallenge | null
  onClose: () => void
  onChanged: (user: SessionUser) => void
}

/** Asks for the code that was sent to the new address. */
export function EmailCheckDialog({ change, onClose, onChanged }: EmailCheckDialogProps) {
  const shown = useLastShown(change)
  // The dialog cannot be closed while the code is being checked, so that the operator sees an
  // error.
  const [busy, setBusy] = useState(false)
  return (
    <TitledDialog
      open={change !== null}
      onClose={() => !busy && onClose()}
      size="sm"
      // The operator reads the code in another program. The click back into the window must not
      // close the dialog.
      onInteractOutside={(event) => event.preventDefault()}
      data-testid="account-email-modal"
      title={COPY.title}
      sub={
        <>
          {COPY.subBefore}
          <b data-testid="account-email-to" className="font-semibold break-words text-ink-1">
            {shown?.email}
          </b>
          {COPY.subAfter}
        </>
      }
    >
      {shown && (
        <CodeForm
          key={shown.challenge}
          change={shown}
          busy={busy}
          onBusy={setBusy}
          onClose={onClose}
          onChanged={onChanged}
        />
      )}
    </TitledDialog>
  )
}

interface CodeFormProps extends EmailCheckDialogProps {
  change: EmailChallenge
  busy: boolean
  onBusy: (busy: boolean) => void
}

function CodeForm({ change, busy, onBusy, onClose, onChanged }: CodeFormProps) {
  const id = useId()
  const [code, setCode] = useState('')
  const [error, setError] = useState('')
  /** The last rejected code. Sending it again would waste one of the few attempts. */
  const [wrongCode, setWrongCode] = useState('')
  const { mailPage } = getTransport()

  async function confirm() {
    if (busy || (code && code === wrongCode)) return
    if (code.length !== CODE_LENGTH) return setError(COPY.codeError)
    onBusy(true)
    setError('')
    try {
      onChanged(await api.account.confirmEmail(change, code))
      notify(COPY.done)
      onClose()
    } catch (failure) {
      if (isWrongCode(failure)) setWrongCode(code)
      setError(refusalWords(failure))
    }
    onBusy(false)
  }

  return (
    <form noValidate onSubmit={submitOn(confirm)} className="flex flex-col gap-5">
      <Field label={COPY.code} htmlFor={id} error={error}>
        <Input
          id={id}
          data-testid="account-email-code"
          inputMode="numeric"
          autoComplete="one-time-code"
          placeholder={COPY.placeholder}
          className="tabular-nums"
          value={code}
          // A pasted "123 456" has seven characters but six digits.
          onChange={({ target }) => {
            setCode(target.value.replaceAll(/\D/g, '').slice(0, CODE_LENGTH))
            // Retyping the same code allows another attempt.
            setWrongCode('')
          }}
        />
      </Field>
      {mailPage && (
        <BrowserWait url={mailPage} title={COPY.demoMail.title} note={COPY.demoMail.note} />
      )}
      <DialogFooter>
        <DialogClose asChild>
          <Button type="button" variant="ghost" disabled={busy} data-testid="account-email-cancel">
            {COPY.cancel}
          </Button>
        </DialogClose>
        <Button type="submit" variant="primary" disabled={busy} data-testid="account-email-confirm">
          <LoadingButton isLoading={busy} loadingText={COPY.confirming}>
            {COPY.confirm}
          </LoadingButton>
        </Button>
      </DialogFooter>
    </form>
  )
}

const isWrongCode = (failure: unknown) =>
  isPlivanApiError(failure) && failure.code === 'EMAIL_CHANGE_CODE_INVALID'

function refusalWords(failure: unknown) {
  const code = isPlivanApiError(failure) ? failure.code : null
  if (code === 'EMAIL_CHANGE_EXPIRED') return COPY.expired
  if (isWrongCode(failure)) return COPY.wrong(attemptsLeft(failure))
  return errorMessage(failure, COPY.failed)
}

function attemptsLeft(error: unknown) {
  const { attemptsLeft: left } = errorDetails(error)
  return typeof left === 'number' ? left : null
}
