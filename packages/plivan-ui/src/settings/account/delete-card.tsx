import type { SignInFacts } from '@plivan/contract/records/account.ts'
import { useState } from 'react'
import { ContactUs, useCanContactUs } from '../../assistant/entry/support-door.tsx'
import { track } from '../../core/analytics/track.ts'
import { useEnterpriseModules } from '../../frame/use-face.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Card } from '../../kit/layout/card.tsx'
import { SettingsRow } from '../parts/settings-row.tsx'
import { ACCOUNT_COPY } from './account-copy.ts'
import { DeleteAccountDialog } from './delete-account-dialog.tsx'

const COPY = ACCOUNT_COPY.delete

interface DeleteCardProps {
  email: string
  /** Undefined while loading. */
  signIn: SignInFacts | undefined
}

export function DeleteCard({ email, signIn }: DeleteCardProps) {
  const company = useEnterpriseModules()
  const [open, setOpen] = useState(false)
  const owner = signIn?.ownsCompany === true
  return (
    <Card className="inset-ring inset-ring-red-line">
      <SettingsRow
        data-testid="account-delete-card"
        icon="trash"
        tone="red"
        title={COPY.title}
        sub={owner ? <OwnerNote /> : company ? COPY.subCompany : COPY.sub}
      >
        <Button
          size="sm"
          variant="danger"
          disabled={!signIn || owner}
          data-testid="account-delete"
          onClick={() => {
            track('account_delete_opened', { owns_company: owner })
            setOpen(true)
          }}
        >
          {COPY.button}
        </Button>
      </SettingsRow>
      <DeleteAccountDialog
        open={open}
        email={email}
        company={company}
        onClose={() => setOpen(false)}
      />
    </Card>
  )
}

/** Only our team can close a company's account. */
const OwnerNote = () => (
  <>
    {COPY.subOwner}{' '}
    {useCanContactUs() && (
      <>
        <ContactUs look="inline" title={ACCOUNT_COPY.title} />.
      </>
    )}
  </>
)
