import { useState } from 'react'
import { Switch } from '../../kit/fields/switch.tsx'
import { toast } from '../../kit/layers/toast.tsx'
import { Card, CardHeader, CardMeta, CardTitle } from '../../kit/layout/card.tsx'
import { List } from '../../kit/tables/list.tsx'
import { useAskTextBeforeUpload } from '../../library/entry/ask-text-before-upload.ts'
import { SettingsRow } from '../parts/settings-row.tsx'
import { RULES_COPY } from './rules-copy.ts'

const COPY = RULES_COPY.uploads

/** Lets the operator choose what the Library asks before a video is added to a campaign. */
export function UploadsCard() {
  const { on, loading, set } = useAskTextBeforeUpload()
  const [saving, setSaving] = useState(false)

  async function change(next: boolean) {
    if (saving) return
    setSaving(true)
    await set(next).catch((error: unknown) =>
      toast.error(COPY.saveFailed, { source: 'rules_uploads_save', error }),
    )
    setSaving(false)
  }

  return (
    <Card data-testid="rules-uploads">
      <CardHeader className="flex-wrap items-baseline gap-y-0.5">
        <CardTitle className="shrink-0">{COPY.heading}</CardTitle>
        <CardMeta className="ml-0 shrink">{COPY.hint}</CardMeta>
      </CardHeader>
      <List className="pb-2">
        <SettingsRow title={COPY.askText} sub={COPY.askTextSub} className="min-h-14">
          <Switch
            aria-label={COPY.askText}
            data-testid="rules-ask-text-switch"
            checked={on}
            disabled={loading}
            busy={saving}
            onCheckedChange={(next) => void change(next)}
          />
        </SettingsRow>
      </List>
    </Card>
  )
}
