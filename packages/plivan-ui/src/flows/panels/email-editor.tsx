import {
  FLOW_STEP_BODY_MAX,
  FLOW_STEP_CTA_MAX,
  FLOW_STEP_PARAGRAPH_MAX,
  FLOW_STEP_TITLE_MAX,
} from '@plivan/contract/records/flow.ts'
import { useId, useState } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import { Field } from '../../kit/fields/field.tsx'
import { focusFieldEnd } from '../../kit/fields/focus-field-end.ts'
import { Input } from '../../kit/fields/input.tsx'
import { Textarea } from '../../kit/fields/textarea.tsx'
import { RETARGETING_COPY } from '../retargeting-copy.ts'
import { emailOf, type TypedWords } from './open-words.ts'

const COPY = RETARGETING_COPY.side.email.editor

export interface EmailWords {
  title: string
  body: string[]
  cta: string
}

export const typedOf = ({ title, body, cta }: EmailWords): TypedWords => ({
  subject: title,
  text: body.join('\n\n'),
  button: cta,
})

interface EmailEditorProps {
  typed: TypedWords
  onChange: (words: TypedWords) => void
  onSave: () => Promise<void>
  onCancel: () => void
}

export function EmailEditor({ typed, onChange, onSave, onCancel }: EmailEditorProps) {
  const subjectId = useId()
  const bodyId = useId()
  const buttonId = useId()
  const [saving, setSaving] = useState(false)

  const { subject, text, button } = typed
  const { isTooLong, isWhole } = emailOf(typed)

  async function save() {
    setSaving(true)
    await onSave()
    setSaving(false)
  }

  return (
    <>
      <Field label={COPY.subject} htmlFor={subjectId}>
        <Input
          id={subjectId}
          ref={focusFieldEnd}
          maxLength={FLOW_STEP_TITLE_MAX}
          value={subject}
          onChange={({ target }) => onChange({ ...typed, subject: target.value })}
        />
      </Field>
      <Field
        label={COPY.body}
        htmlFor={bodyId}
        help={COPY.bodyHelp}
        error={isTooLong && COPY.tooLong(FLOW_STEP_BODY_MAX, FLOW_STEP_PARAGRAPH_MAX)}
      >
        <Textarea
          id={bodyId}
          rows={8}
          value={text}
          onChange={({ target }) => onChange({ ...typed, text: target.value })}
        />
      </Field>
      <Field label={COPY.cta} htmlFor={buttonId}>
        <Input
          id={buttonId}
          maxLength={FLOW_STEP_CTA_MAX}
          value={button}
          onChange={({ target }) => onChange({ ...typed, button: target.value })}
        />
      </Field>
      <div className="flex justify-end gap-2">
        <Button variant="ghost" disabled={saving} onClick={onCancel}>
          {COPY.cancel}
        </Button>
        <Button variant="primary" disabled={saving || !isWhole} onClick={() => void save()}>
          <LoadingButton isLoading={saving} loadingText={COPY.saving}>
            {COPY.save}
          </LoadingButton>
        </Button>
      </div>
    </>
  )
}
