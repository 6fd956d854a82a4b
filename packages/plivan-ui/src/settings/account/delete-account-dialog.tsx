import { useId, useState } from 'react'
import { api } from '../../core/api/api.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import { Field } from '../../kit/fields/field.tsx'
import { Input } from '../../kit/fields/input.tsx'
import { DialogFooter } from '../../kit/layers/dialog.tsx'
import { notify } from '../../kit/layers/notify.tsx'
import { TitledDialog } from '../../kit/layers/titled-dialog.tsx'
import { submitOn } from '../parts/form.ts'
import { ACCOUNT_COPY } from './account-copy.ts'

const COPY = ACCOUNT_COPY.delete.window

interface DeleteAccountDialogProps {
  open: boolean
  email: string
  company: boolean
  onClose: () => void
}

/** Deletes the account and signs out. The operator has to type the account's email address first. */
export function DeleteAccountDialog({ open, email, company, onClose }: DeleteAccountDialogProps) {
  const [busy, setBusy] = useState(false)
  const close = () => !busy && onClose()
  return (
    <TitledDialog
      open={open}
      onClose={close}
      size="sm"
      data-testid="account-delete-modal"
      title={COPY.title}
      sub={company ? COPY.bodyCompany : COPY.body}
    >
      <DeleteForm email={email} busy={busy} onBusy={setBusy} onClose={close} />
    </TitledDialog>
  )
}

interface DeleteFormProps extends Pick<DeleteAccountDialogProps, 'email' | 'onClose'> {
  busy: boolean
  onBusy: (busy: boolean) => void
}

function DeleteForm({ email, busy, onBusy, onClose }: DeleteFormProps) {
  const id = useId()
  const [typed, setTyped] = useState('')
  const [error, setError] = useState('')
  const matches = email.trim() !== '' && keyOf(typed) === keyOf(email)

  async function remove() {
    if (!matches || busy) return
    onBusy(true)
    setError('')
    try {
      await api.account.delete({ email: typed.trim() })
    } catch (failure) {
      setError(errorMessage(failure, COPY.failed))
      onBusy(false)
      return
    }
    // Signing out removes earlier toasts, so the notice is shown afterwards. The dialog stays busy
    // until the page is unmounted.
    void usePlivan.getState().signOut()
    notify(COPY.done)
  }

  return (
    <form noValidate onSubmit={submitOn(remove)} className="flex flex-col gap-5">
      <Field label={COPY.label} htmlFor={id} error={error}>
        <Input
          id={id}
          data-testid="account-delete-email"
          type="email"
          autoComplete="off"
          spellCheck={false}
          placeholder={email}
          value={typed}
          onChange={({ target }) => setTyped(target.value)}
        />
      </Field>
      <DialogFooter>
        <Button
          type="button"
          variant="ghost"
          disabled={busy}
          data-testid="account-delete-keep"
          onClick={onClose}
        >
          {COPY.keep}
        </Button>
        <Button
          type="submit"
          variant="danger-solid"
          disabled={!matches || busy}
          data-testid="account-delete-confirm"
        >
          <LoadingButton isLoading={busy} loadingText={COPY.deleting}>
            {COPY.confirm}
          </LoadingButton>
        </Button>
      </DialogFooter>
    </form>
  )
}

const keyOf = (address: string) => address.trim().toLowerCase()
