import { PASSWORD_MIN_LENGTH } from '@plivan/contract/records/account.ts'
import { useId, useState } from 'react'
import { api } from '../../core/api/api.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { queryClient } from '../../core/reads/query-client.ts'
import { getTransport } from '../../core/transport/transport.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import { Field } from '../../kit/fields/field.tsx'
import { Input } from '../../kit/fields/input.tsx'
import { BrowserWait } from '../../kit/layers/browser-wait.tsx'
import { DialogClose, DialogFooter } from '../../kit/layers/dialog.tsx'
import { notify } from '../../kit/layers/notify.tsx'
import { TitledDialog } from '../../kit/layers/titled-dialog.tsx'
import { type FieldError, refusedField, submitOn } from '../parts/form.ts'
import { ACCOUNT_COPY } from './account-copy.ts'
import { signInFacts } from './own-account.ts'

const COPY = ACCOUNT_COPY.password

interface PasswordDialogProps {
  open: boolean
  email: string
  /** False if the account has no password yet. The dialog then does not ask for the current one. */
  hasPassword: boolean
  onClose: () => void
}

export function PasswordDialog({ open, ...form }: PasswordDialogProps) {
  // The dialog cannot be closed while the password is being saved, so that the operator sees an
  // error.
  const [busy, setBusy] = useState(false)
  // Keeps the closing dialog from asking for the password that was just set.
  const [hadPassword, setHadPassword] = useState(form.hasPassword)
  if (open && hadPassword !== form.hasPassword) setHadPassword(form.hasPassword)
  return (
    <TitledDialog
      open={open}
      onClose={() => !busy && form.onClose()}
      size="sm"
      data-testid="account-password-modal"
      title={hadPassword ? COPY.changeTitle : COPY.setTitle}
      sub={COPY.sub}
    >
      <PasswordForm {...form} hasPassword={hadPassword} busy={busy} onBusy={setBusy} />
    </TitledDialog>
  )
}

const EMPTY = { current: '', next: '', again: '' }
type PasswordError = FieldError<keyof typeof EMPTY>

interface PasswordFormProps extends Omit<PasswordDialogProps, 'open'> {
  busy: boolean
  onBusy: (busy: boolean) => void
}

function PasswordForm({ email, hasPassword, busy, onBusy, onClose }: PasswordFormProps) {
  const id = useId()
  const [typed, setTyped] = useState(EMPTY)
  const [error, setError] = useState<PasswordError | null>(null)

  async function save() {
    if (busy) return
    const mistake = mistakeIn(typed, hasPassword)
    setError(mistake)
    if (mistake) return
    onBusy(true)
    try {
      const current = hasPassword ? typed.current : null
      const before = queryClient.getQueryData(signInFacts.queryKey)?.passwordSetAt
      const facts = await api.account.password({ current, next: typed.next }, before)
      queryClient.setQueryData(signInFacts.queryKey, facts)
      notify(hasPassword ? COPY.done : COPY.setDone)
      onClose()
    } catch (failure) {
      const field = refusedField(failure) === 'current' && hasPassword ? 'current' : 'next'
      setError({ field, message: errorMessage(failure, COPY.failed) })
    }
    onBusy(false)
  }

  const fieldProps = (field: keyof typeof EMPTY) => ({
    id: `${id}-${field}`,
    type: 'password',
    autoComplete: field === 'current' ? 'current-password' : 'new-password',
    value: typed[field],
    onChange: ({ target }: { target: HTMLInputElement }) =>
      setTyped({ ...typed, [field]: target.value }),
  })
  const labelProps = (field: keyof typeof EMPTY) => ({
    label: COPY[field],
    htmlFor: `${id}-${field}`,
    error: error?.field === field && error.message,
  })

  return (
    <form noValidate onSubmit={submitOn(save)} className="flex flex-col gap-4">
      {/* Tells password managers which account the password belongs to. */}
      <input hidden readOnly type="email" autoComplete="username" value={email} />
      {hasPassword && (
        <Field {...labelProps('current')} className="-order-2">
          <Input {...fieldProps('current')} />
        </Field>
      )}
      <Field {...labelProps('next')} help={COPY.nextHelp}>
        <Input {...fieldProps('next')} />
      </Field>
      <Field {...labelProps('again')}>
        <Input {...fieldProps('again')} />
      </Field>
      {hasPassword && <ForgottenPassword email={email} />}
      <DialogFooter>
        <DialogClose asChild>
          <Button type="button" variant="ghost" disabled={busy}>
            {COPY.cancel}
          </Button>
        </DialogClose>
        <Button type="submit" variant="primary" disabled={busy}>
          <LoadingButton isLoading={busy} loadingText={COPY.saving}>
            {COPY.save}
          </LoadingButton>
        </Button>
      </DialogFooter>
    </form>
  )
}

function mistakeIn({ current, next, again }: typeof EMPTY, hasPassword: boolean) {
  const mistake = (field: keyof typeof EMPTY, message: string): PasswordError => ({
    field,
    message,
  })
  if (hasPassword && !current) return mistake('current', COPY.currentError)
  if (Array.from(next).length < PASSWORD_MIN_LENGTH) return mistake('next', COPY.shortError)
  return next === again ? null : mistake('again', COPY.mismatchError)
}

/**
 * Requests a link for resetting the password. The desktop application opens a page in the browser
 * instead.
 */
function ForgottenPassword({ email }: Pick<PasswordFormProps, 'email'>) {
  const [state, setState] = useState<'idle' | 'sending' | 'sent'>('idle')
  const [line, setLine] = useState('')
  /** The page for a new password, if no browser opened it. */
  const [unopenedPage, setUnopenedPage] = useState('')

  async function ask() {
    if (state === 'sending') return
    setState('sending')
    try {
      const answer = await getTransport().emailSignIn.forgot({ email })
      if (answer.sent) setLine(COPY.forgotSent(email))
      else if (answer.inBrowser) setLine(COPY.forgotInBrowser)
      else setUnopenedPage(answer.page)
      setState('sent')
    } catch (error) {
      setLine(errorMessage(error, COPY.forgotFailed))
      setState('idle')
    }
  }

  return (
    // Placed after the fields in the DOM, so that Tab moves from the current password to the new
    // one.
    <div className="-order-1 -mt-2.5 flex flex-wrap items-baseline gap-x-2 text-12">
      {line && <output className="text-ink-2">{line}</output>}
      {unopenedPage && <BrowserWait url={unopenedPage} title={COPY.forgotInBrowser} />}
      {state !== 'sent' && (
        <Button
          type="button"
          variant="link"
          className="text-12"
          disabled={state === 'sending'}
          onClick={() => void ask()}
        >
          {state === 'sending' ? COPY.forgotSending : COPY.forgot}
        </Button>
      )}
    </div>
  )
}
