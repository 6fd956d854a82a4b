import { type FormEvent, useId, useState } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import { Field } from '../../kit/fields/field.tsx'
import { Input } from '../../kit/fields/input.tsx'
import { DialogClose, DialogFooter } from '../../kit/layers/dialog.tsx'
import { TitledDialog } from '../../kit/layers/titled-dialog.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { isE164 } from '../records/messages.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'

const COPY = RETARGETING_COPY.side.sms.phone

interface TestPhoneDialogProps {
  open: boolean
  onClose: () => void
  /** The phone number that earlier tests went to. */
  current?: string | undefined
  onSubmit: (phone: string) => void
}

/** Asks for the phone number that a test text message is sent to. */
export const TestPhoneDialog = ({
  open,
  onClose,
  current = '',
  onSubmit,
}: TestPhoneDialogProps) => (
  <TitledDialog open={open} onClose={onClose} size="sm" title={COPY.title} sub={COPY.sub}>
    <PhoneForm
      current={current}
      onSubmit={(phone) => {
        onSubmit(phone)
        onClose()
      }}
    />
  </TitledDialog>
)

type PhoneFormProps = { current: string; onSubmit: (phone: string) => void }

function PhoneForm({ current, onSubmit }: PhoneFormProps) {
  const id = useId()
  const [typed, setTyped] = useState(current)
  const [tried, setTried] = useState(false)
  const phone = typed.replaceAll(/[\s-]/g, '')

  function submit(event: FormEvent) {
    event.preventDefault()
    setTried(true)
    if (isE164(phone)) onSubmit(phone)
  }

  return (
    <form noValidate onSubmit={submit} className="contents">
      <Field label={COPY.label} htmlFor={id} error={tried && !isE164(phone) && COPY.invalid}>
        <Input
          id={id}
          type="tel"
          autoComplete="tel"
          placeholder={COPY.placeholder}
          value={typed}
          onChange={({ target }) => setTyped(target.value)}
        />
      </Field>
      <DialogFooter>
        <DialogClose asChild>
          <Button type="button" variant="ghost">
            {COPY.cancel}
          </Button>
        </DialogClose>
        <Button type="submit" variant="primary">
          <Icon name="send" />
          {COPY.send}
        </Button>
      </DialogFooter>
    </form>
  )
}
