import { type FormEvent, useId, useState } from 'react'
import { useNavigate } from 'react-router'
import type { ActionResult } from '../../core/actions/action-result.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import { Field } from '../../kit/fields/field.tsx'
import { Input } from '../../kit/fields/input.tsx'
import { DialogFooter } from '../../kit/layers/dialog.tsx'
import { useLastShown } from '../../kit/layers/last-shown.ts'
import { TitledDialog } from '../../kit/layers/titled-dialog.tsx'
import { useMountedRef } from '../../kit/watch/mounted-ref.ts'
import { showResult } from '../../work/answers/show-result.ts'
import { partsOf } from '../checks/addresses.ts'
import { campaigns } from '../entry/campaigns.ts'
import { useNewCampaign } from '../entry/new-campaign.ts'
import { ALL_CAMPAIGNS_GROUP, type CampaignsData, type GroupView } from '../state/campaigns-data.ts'
import { CampaignPicker } from './campaign-picker.tsx'
import { FORMS_COPY } from './forms-copy.ts'

const COPY = FORMS_COPY.group

interface GroupDialogProps {
  /** The group to edit, or "new"; null closes the dialog. */
  group: GroupView | 'new' | null
  data: CampaignsData
  onClose: () => void
}

export function GroupDialog({ group, data, onClose }: GroupDialogProps) {
  const shown = useLastShown(group)
  const edited = shown === 'new' ? null : shown
  return (
    <TitledDialog
      open={group !== null}
      size="sm"
      title={edited ? COPY.editTitle : COPY.newTitle}
      sub={edited ? COPY.editSub : COPY.newSub}
      onClose={onClose}
      // Prevents a click outside the dialog from discarding what was typed.
      onInteractOutside={(event) => event.preventDefault()}
    >
      {shown && <GroupForm key={edited?.id} group={edited} data={data} onClose={onClose} />}
    </TitledDialog>
  )
}

type GroupFormProps = { group: GroupView | null; data: CampaignsData; onClose: () => void }

function GroupForm({ group, data, onClose }: GroupFormProps) {
  const [nameId, linkId] = [useId(), useId()]
  const navigate = useNavigate()
  const isShown = useMountedRef()
  const newCampaign = useNewCampaign(({ open }) => open)
  const [before] = useState({ name: group?.name ?? '', link: group?.link ?? '' })
  const [name, setName] = useState(before.name)
  const [link, setLink] = useState(before.link)
  const [picked, setPicked] = useState<readonly string[]>([])
  const [checked, setChecked] = useState(false)
  const [saving, setSaving] = useState(false)
  const loose = data.campaigns.filter(({ groupId }) => groupId === ALL_CAMPAIGNS_GROUP)

  const isWrongLink = link.trim() !== '' && partsOf(link) === null

  async function submit(thenCreate: boolean) {
    setChecked(true)
    const input = { name: name.trim(), link: link.trim() }
    if (!input.name || isWrongLink || saving) return
    setSaving(true)
    const result: ActionResult<{ groupId?: string }> = group
      ? await campaigns().updateGroup(group.id, {
          ...(input.name !== before.name && { name: input.name }),
          ...(input.link !== before.link && { link: input.link }),
        })
      : await campaigns().addGroup(input, picked)
    setSaving(false)
    showResult(result, 'campaign_group')
    if (!result.ok || !isShown.current) return
    onClose()
    if (result.route) void navigate(result.route)
    if (thenCreate && result.groupId) {
      newCampaign({ from: 'new_group', groupId: result.groupId })
    }
  }

  function save(event: FormEvent) {
    event.preventDefault()
    void submit(false)
  }

  return (
    <form onSubmit={save} noValidate className="flex flex-col gap-5">
      <Field label={COPY.name} htmlFor={nameId} error={checked && !name.trim() && COPY.nameMissing}>
        <Input id={nameId} value={name} onChange={({ target }) => setName(target.value)} />
      </Field>
      <Field
        label={COPY.link}
        htmlFor={linkId}
        help={COPY.linkHelp}
        error={checked && isWrongLink && COPY.linkWrong}
      >
        <Input
          id={linkId}
          value={link}
          placeholder={COPY.linkPlaceholder}
          onChange={({ target }) => setLink(target.value)}
        />
      </Field>
      {!group && loose.length > 0 && (
        <Field label={COPY.campaigns}>
          <CampaignPicker
            campaigns={loose}
            picked={picked}
            onChange={setPicked}
            disabled={saving}
          />
        </Field>
      )}
      <DialogFooter>
        <Button type="button" variant="ghost" onClick={onClose}>
          {FORMS_COPY.cancel}
        </Button>
        {!group && (
          <Button type="button" disabled={saving} onClick={() => void submit(true)}>
            {COPY.createAndAdd}
          </Button>
        )}
        <Button type="submit" variant="primary" disabled={saving} aria-busy={saving}>
          <LoadingButton isLoading={saving} loadingText={COPY.saving}>
            {group ? COPY.save : COPY.create}
          </LoadingButton>
        </Button>
      </DialogFooter>
    </form>
  )
}
