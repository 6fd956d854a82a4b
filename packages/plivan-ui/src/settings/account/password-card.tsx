import type { SignInFacts } from '@plivan/contract/records/account.ts'
import { useState } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import { Card } from '../../kit/layout/card.tsx'
import { Skeleton } from '../../kit/progress/skeleton.tsx'
import { formatDate } from '../../lib/format-time.ts'
import { SettingsRow } from '../parts/settings-row.tsx'
import { ACCOUNT_COPY } from './account-copy.ts'
import { PasswordDialog } from './password-dialog.tsx'

const COPY = ACCOUNT_COPY.password

interface PasswordCardProps {
  email: string
  /** Undefined while loading. */
  signIn: SignInFacts | undefined
}

export function PasswordCard({ email, signIn }: PasswordCardProps) {
  const [open, setOpen] = useState(false)
  const hasPassword = signIn?.hasPassword === true
  return (
    <Card>
      <SettingsRow
        data-testid="account-password-card"
        icon="lock"
        title={COPY.title}
        sub={signIn ? passwordLine(signIn) : <Skeleton className="my-0.5 h-3 w-44 rounded-pill" />}
      >
        {signIn?.passwordAllowed && (
          <Button size="sm" data-testid="account-password-change" onClick={() => setOpen(true)}>
            {hasPassword ? COPY.change : COPY.set}
          </Button>
        )}
      </SettingsRow>
      <PasswordDialog
        open={open}
        email={email}
        hasPassword={hasPassword}
        onClose={() => setOpen(false)}
      />
    </Card>
  )
}

/** Describes how the account signs in. */
function passwordLine({ passwordAllowed, hasPassword, passwordSetAt, google }: SignInFacts) {
  if (!passwordAllowed) return COPY.company
  if (!hasPassword) return google ? COPY.google : COPY.code
  const when = formatDate(passwordSetAt ?? '')
  return when ? COPY.changed(when) : COPY.has
}
