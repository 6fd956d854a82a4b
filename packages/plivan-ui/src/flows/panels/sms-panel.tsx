import { FLOW_STEP_PARAGRAPH_MAX } from '@plivan/contract/records/flow.ts'
import { useId, useState } from 'react'
import { useOrganization } from '../../frame/use-organization.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import { Field } from '../../kit/fields/field.tsx'
import { focusFieldEnd } from '../../kit/fields/focus-field-end.ts'
import { Textarea } from '../../kit/fields/textarea.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { KeyValues, Panel } from '../canvas/parts.tsx'
import { notifyResult } from '../notify.tsx'
import type { PageFlow, StepOf } from '../records/page-flow.ts'
import { smsSegmentsOf } from '../records/sms-segments.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'
import { useRetargeting } from '../use-retargeting.ts'
import { textOf, useOpenWords } from './open-words.ts'
import { TestPhoneDialog } from './test-phone-dialog.tsx'
import { useTestSend } from './use-test-send.ts'

const COPY = RETARGETING_COPY.side.sms

/** Counts characters as people do: an emoji counts as one. */
function lengthLine(message: string) {
  const { encoding, segments } = smsSegmentsOf(message)
  return COPY.meta(Array.from(message).length, segments, encoding === 'ucs2')
}

interface SmsPanelProps {
  flow: PageFlow
  step: StepOf<'sms'>
  index: number
}

export function SmsPanel({ flow, step, index }: SmsPanelProps) {
  const { name } = useOrganization()
  const { subscribers, sample } = useRetargeting()
  const { sendTest, phoneDialog } = useTestSend(flow)
  const { typed, type, close: closeEditor, save } = useOpenWords(flow, index, step)
  const edit = (text: string) => type({ subject: '', text, button: '' })
  const message = COPY.body(name, step.body)
  const optIns = subscribers ? subscribers.smsOptIns : sample?.smsOptIns

  return (
    <Panel title={COPY.title} kind="sms">
      {!typed ? (
        <>
          <p
            dir="auto"
            className="mr-8 rounded-lg rounded-bl-xs bg-glass-2 px-3.5 py-2.5 text-14 wrap-break-word whitespace-pre-wrap"
          >
            {message}
          </p>
          <p className="-mt-1 text-12 text-ink-3 tabular-nums">{lengthLine(message)}</p>
        </>
      ) : (
        <SmsEditor
          typed={typed.text}
          organisation={name}
          onChange={edit}
          onSave={async () => notifyResult(await save(), 'flow_sms')}
          onCancel={closeEditor}
        />
      )}
      <KeyValues
        rows={[
          [COPY.who, optIns == null ? COPY.whoUnknown : COPY.whoValue(optIns)],
          [COPY.optOut, COPY.optOutValue],
          ...(step.stats ? [[RETARGETING_COPY.side.soFar, step.stats] as const] : []),
        ]}
      />
      {!typed && (
        <div className="flex gap-2">
          <Button className="flex-1" onClick={() => edit(step.body)}>
            <Icon name="edit" />
            {COPY.edit}
          </Button>
          <Button className="flex-1" onClick={() => sendTest(index)}>
            <Icon name="send" />
            {COPY.sendTest}
          </Button>
        </div>
      )}
      <TestPhoneDialog {...phoneDialog} />
    </Panel>
  )
}

interface SmsEditorProps {
  typed: string
  /** The name at the beginning of every message. */
  organisation: string
  onChange: (text: string) => void
  onSave: () => Promise<void>
  onCancel: () => void
}

function SmsEditor({ typed, organisation, onChange, onSave, onCancel }: SmsEditorProps) {
  const id = useId()
  const [saving, setSaving] = useState(false)
  const { words, isTooLong, isWhole } = textOf({ text: typed })
  const [trimmed = ''] = words.body

  async function save() {
    setSaving(true)
    await onSave()
    setSaving(false)
  }

  return (
    <>
      <Field
        label={COPY.editor.body}
        htmlFor={id}
        help={
          <>
            <span className="block tabular-nums">
              {lengthLine(COPY.body(organisation, trimmed))}
            </span>
            {COPY.editor.bodyHelp}
          </>
        }
        error={isTooLong && COPY.editor.tooLong(FLOW_STEP_PARAGRAPH_MAX)}
      >
        <Textarea
          id={id}
          rows={4}
          ref={focusFieldEnd}
          value={typed}
          onChange={({ target }) => onChange(target.value)}
        />
      </Field>
      <div className="flex justify-end gap-2">
        <Button variant="ghost" disabled={saving} onClick={onCancel}>
          {COPY.editor.cancel}
        </Button>
        <Button variant="primary" disabled={saving || !isWhole} onClick={() => void save()}>
          <LoadingButton isLoading={saving} loadingText={COPY.editor.saving}>
            {COPY.editor.save}
          </LoadingButton>
        </Button>
      </div>
    </>
  )
}
