import { OFFERS, SHOWS, type SignupForm } from '@plivan/contract/records/signup-form.ts'
import { useId, useState } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import { Checkbox } from '../../kit/fields/checkbox.tsx'
import { Field } from '../../kit/fields/field.tsx'
import { Input } from '../../kit/fields/input.tsx'
import {
  Select,
  SelectContent,
  SelectItem,
  SelectTrigger,
  SelectValue,
} from '../../kit/fields/select.tsx'
import { DialogFooter, focusDialog } from '../../kit/layers/dialog.tsx'
import { notify } from '../../kit/layers/notify.tsx'
import { TitledDialog } from '../../kit/layers/titled-dialog.tsx'
import { useMountedRef } from '../../kit/watch/mounted-ref.ts'
import { retargeting } from '../entry/retargeting.ts'
import { notifyResult } from '../notify.tsx'
import { RETARGETING_COPY } from '../retargeting-copy.ts'
import { useRetargeting } from '../use-retargeting.ts'
import { PopupCard } from './popup-card.tsx'
import { Website } from './signup-card.tsx'

const COPY = RETARGETING_COPY.form

interface SignupFormDialogProps {
  open: boolean
  onClose: () => void
}

export function SignupFormDialog({ open, onClose }: SignupFormDialogProps) {
  const { formStatus } = useRetargeting()
  // A sample shop has no `formStatus`, because its form is always available.
  const isRead = formStatus === undefined || formStatus === 'ready'
  // The form is loaded again whenever the operator returns to the window, which must not discard
  // typed text.
  const [ready, setReady] = useState(isRead)
  if (isRead && !ready) setReady(true)
  return (
    <TitledDialog
      open={open}
      onClose={onClose}
      size="lg"
      title={COPY.title}
      sub={COPY.sub}
      onOpenAutoFocus={focusDialog}
      // A press outside the dialog would discard the changes.
      onInteractOutside={(event) => event.preventDefault()}
    >
      {/* The key resets the fields once the stored form has arrived. */}
      <SignupFormFields key={String(ready)} ready={ready} onClose={onClose} />
    </TitledDialog>
  )
}

const CHECKS = ['phone', 'hide', 'again'] as const

function SignupFormFields({ ready, onClose }: { ready: boolean; onClose: () => void }) {
  const { signupForm } = useRetargeting()
  const id = useId()
  const [form, setForm] = useState(signupForm)
  const [saving, setSaving] = useState(false)
  const isShown = useMountedRef()
  const change = (part: Partial<SignupForm>) => setForm({ ...form, ...part })

  async function save() {
    setSaving(true)
    const result = await retargeting().saveSignupForm(form)
    setSaving(false)
    // If saving fails, the dialog stays open with the typed text.
    if (!result.ok) {
      notifyResult(result, 'signup_form')
      return
    }
    notify(COPY.saved)
    // `onClose` leads to the list of flows, so it is skipped if the operator has already left.
    if (isShown.current) onClose()
  }

  return (
    <>
      <div className="grid grid-cols-[minmax(0,1fr)_300px] gap-6 max-[760px]:grid-cols-1">
        <div className="flex flex-col gap-4">
          <Field label={COPY.headline} htmlFor={`${id}-headline`}>
            <Input
              id={`${id}-headline`}
              maxLength={80}
              value={form.headline}
              onChange={({ target }) => change({ headline: target.value })}
            />
          </Field>
          <Choice
            id={`${id}-offer`}
            label={COPY.offer}
            options={OFFERS}
            value={form.offer}
            help={form.offer !== OFFERS[0] && COPY.offerHelp}
            onChange={(offer) => change({ offer })}
          />
          <Choice
            id={`${id}-show`}
            label={COPY.show}
            options={SHOWS}
            value={form.show}
            onChange={(show) => change({ show })}
          />
          <div className="flex flex-col gap-2.5">
            {CHECKS.map((field) => (
              <div key={field} className="flex items-center gap-2.5 text-14">
                <Checkbox
                  id={`${id}-${field}`}
                  checked={form[field]}
                  onCheckedChange={(on) => change({ [field]: on })}
                />
                <label htmlFor={`${id}-${field}`}>{COPY.checks[field]}</label>
              </div>
            ))}
          </div>
        </div>
        <Website>
          <div className="mx-auto w-65 max-w-full">
            <PopupCard {...form} sms={form.phone} />
          </div>
        </Website>
      </div>
      <DialogFooter>
        <Button variant="ghost" disabled={saving} onClick={onClose}>
          {COPY.cancel}
        </Button>
        <Button variant="primary" disabled={!ready || saving} onClick={() => void save()}>
          <LoadingButton isLoading={saving} loadingText={COPY.saving}>
            {COPY.save}
          </LoadingButton>
        </Button>
      </DialogFooter>
    </>
  )
}

interface ChoiceProps<Option extends string> {
  id: string
  label: string
  options: readonly Option[]
  value: Option
  help?: string | false
  onChange: (value: Option) => void
}

const Choice = <Option extends string>({
  id,
  label,
  options,
  value,
  help,
  onChange,
}: ChoiceProps<Option>) => (
  <Field label={label} htmlFor={id} help={help}>
    <Select
      value={value}
      onValueChange={(next) => {
        const option = options.find((known) => known === next)
        if (option) onChange(option)
      }}
    >
      <SelectTrigger id={id}>
        <SelectValue />
      </SelectTrigger>
      <SelectContent>
        {options.map((option) => (
          <SelectItem key={option} value={option}>
            {option}
          </SelectItem>
        ))}
      </SelectContent>
    </Select>
  </Field>
)
