import {
  UPLOAD_ROLE_TEXT_MAX,
  UPLOAD_ROLES,
  type UploadRole,
} from '@plivan/contract/records/upload.ts'
import { useRef } from 'react'
import { Input } from '../../../kit/fields/input.tsx'
import {
  Select,
  SelectContent,
  SelectItem,
  SelectTrigger,
  SelectValue,
} from '../../../kit/fields/select.tsx'
import { cn } from '../../../lib/cn.ts'
import { useComposeStore } from '../../entry/compose-store.ts'
import { COMPOSER_COPY } from '../composer-copy.ts'
import type { AttachmentDraft } from '../drafts/attachment-draft.ts'

const COPY = COMPOSER_COPY.role
const UNSET = 'unset'

interface RoleFieldProps {
  draft: AttachmentDraft
  disabled: boolean
  onRole: (role: UploadRole | null) => void
  onText: (text: string) => void
}

/** Asks what a file is. */
export function RoleField({ draft, disabled, onRole, onText }: RoleFieldProps) {
  const { name, role, roleText } = draft
  const textField = useRef<HTMLInputElement>(null)
  const isRole = (value: string): value is UploadRole => UPLOAD_ROLES.some((one) => one === value)
  return (
    <>
      <Select
        value={role ?? UNSET}
        disabled={disabled}
        onValueChange={(value) => onRole(isRole(value) ? value : null)}
      >
        <SelectTrigger
          size="sm"
          variant="ghost"
          aria-label={COPY.label(name)}
          className={cn('px-2 text-12', role === null && 'text-amber-text hover:text-amber-text')}
        >
          <SelectValue />
        </SelectTrigger>
        <SelectContent
          onCloseAutoFocus={(event) => {
            // Letters typed on the closed list would choose another role.
            event.preventDefault()
            if (textField.current) textField.current.focus()
            else useComposeStore.getState().requestFocus()
          }}
        >
          {[UNSET, ...UPLOAD_ROLES].map((value) => (
            <SelectItem key={value} value={value}>
              {isRole(value) ? COPY[value] : COPY.unset}
            </SelectItem>
          ))}
        </SelectContent>
      </Select>
      {role === 'other' && (
        <Input
          ref={textField}
          fieldSize="sm"
          value={roleText}
          maxLength={UPLOAD_ROLE_TEXT_MAX}
          disabled={disabled}
          placeholder={COPY.textPlaceholder}
          aria-label={COPY.textLabel(name)}
          onChange={(event) => onText(event.currentTarget.value)}
        />
      )}
    </>
  )
}
