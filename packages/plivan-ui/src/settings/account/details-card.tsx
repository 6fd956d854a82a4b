import type { EmailChallenge } from '@plivan/contract/records/account.ts'
import type { SessionUser } from '@plivan/contract/records/session.ts'
import { useId, useState } from 'react'
import { api } from '../../core/api/api.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { refetchQuery } from '../../core/reads/query-client.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import { Field } from '../../kit/fields/field.tsx'
import { Input } from '../../kit/fields/input.tsx'
import { notify } from '../../kit/layers/notify.tsx'
import { toast } from '../../kit/layers/toast.tsx'
import { Card, CardContent, CardHeader, CardTitle } from '../../kit/layout/card.tsx'
import { useMountedRef } from '../../kit/watch/mounted-ref.ts'
import { type FieldError, refusedField, submitOn } from '../parts/form.ts'
import { useFieldText } from '../parts/use-field-text.ts'
import { ACCOUNT_COPY } from './account-copy.ts'
import { EmailCheckDialog } from './email-check-dialog.tsx'
import { rememberUser, signInFacts } from './own-account.ts'

const COPY = ACCOUNT_COPY.details

const EMAIL_PATTERN = /^[^\s@]+@[^\s@.]+(\.[^\s@.]+)+$/
const NAME_MAX = 100

/**
 * The name and email address. A new address takes effect once the operator has typed the code sent
 * to it.
 */
export function DetailsCard({ user }: { user: SessionUser }) {
  const id = useId()
  const [name, setName] = useFieldText(user.name)
  const [email, setEmail] = useFieldText(user.email)
  const [error, setError] = useState<FieldError<'name' | 'email'> | null>(null)
  const [saving, setSaving] = useState(false)
  const [change, setChange] = useState<EmailChallenge | null>(null)
  const isShown = useMountedRef()

  const next = { name: name.trim(), email: email.trim() }
  const renamed = next.name !== user.name
  const moved = next.email.toLowerCase() !== user.email.toLowerCase()

  async function save() {
    if (saving || !(renamed || moved)) return
    if (!next.name) return setError({ field: 'name', message: COPY.nameError })
    if (!EMAIL_PATTERN.test(next.email))
      return setError({ field: 'email', message: COPY.emailError })
    setSaving(true)
    setError(null)
    try {
      if (renamed) rememberUser(await api.account.rename({ name: next.name }))
      if (moved) setChange(await api.account.startEmail({ email: next.email }))
      else notify(COPY.saved)
    } catch (failure) {
      const message = errorMessage(failure, COPY.failed)
      const field = refusedField(failure)
      if (isShown.current && (field === 'name' || field === 'email')) setError({ field, message })
      else toast.error(message, { source: 'settings_account_save', error: failure })
    }
    setSaving(false)
  }

  const errorOf = (field: 'name' | 'email') => error?.field === field && error.message

  return (
    <Card data-testid="account-details-card">
      <CardHeader>
        <CardTitle>{COPY.title}</CardTitle>
      </CardHeader>
      <CardContent>
        <form
          noValidate
          onSubmit={submitOn(save)}
          className="grid grid-cols-[1fr_1fr_auto] items-start gap-3 @max-[640px]:grid-cols-1"
        >
          <Field label={COPY.name} htmlFor={`${id}-name`} error={errorOf('name')}>
            <Input
              id={`${id}-name`}
              data-testid="account-name"
              autoComplete="name"
              spellCheck={false}
              maxLength={NAME_MAX}
              value={name}
              onChange={({ target }) => setName(target.value)}
            />
          </Field>
          <Field
            label={COPY.email}
            htmlFor={`${id}-email`}
            help={COPY.emailHelp}
            error={errorOf('email')}
          >
            <Input
              id={`${id}-email`}
              data-testid="account-email"
              type="email"
              autoComplete="email"
              spellCheck={false}
              value={email}
              onChange={({ target }) => setEmail(target.value)}
            />
          </Field>
          {/* The top margin aligns the button with the fields, below their labels. */}
          <Button
            type="submit"
            variant="primary"
            disabled={saving || !(renamed || moved)}
            data-testid="account-save"
            className="mt-6 @max-[640px]:mt-0 @max-[640px]:justify-self-start"
          >
            <LoadingButton isLoading={saving} loadingText={COPY.saving}>
              {COPY.save}
            </LoadingButton>
          </Button>
        </form>
      </CardContent>
      <EmailCheckDialog
        change={change}
        onClose={() => setChange(null)}
        onChanged={(changed) => {
          rememberUser(changed)
          // A private address may have a password, a company address has none.
          void refetchQuery(signInFacts)
        }}
      />
    </Card>
  )
}
