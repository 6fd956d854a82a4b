import { useState } from 'react'
import { Button } from '../../../kit/buttons/button.tsx'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../../kit/layers/menu.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { showResult } from '../../../work/answers/show-result.ts'
import { campaigns } from '../../entry/campaigns.ts'
import { AddCampaignsDialog } from '../../forms/add-campaigns-dialog.tsx'
import { GroupDialog } from '../../forms/group-dialog.tsx'
import type { CampaignsData, GroupView } from '../../state/campaigns-data.ts'
import { ARRANGE_COPY } from '../arrange-copy.ts'

const COPY = ARRANGE_COPY.groups

interface GroupMenuProps {
  group: GroupView
  data: CampaignsData
}

/** The menu that edits a group, adds campaigns to it or archives it. */
export function GroupMenu({ group, data }: GroupMenuProps) {
  const [open, setOpen] = useState<'edit' | 'add' | null>(null)
  const close = () => setOpen(null)

  const archive = async () =>
    showResult(await campaigns().archiveGroup(group.id), 'campaign_group_archive')

  return (
    <>
      <DropdownMenu>
        <DropdownMenuTrigger asChild>
          <Button variant="ghost" size="icon-sm" aria-label={COPY.more(group.name)}>
            <Icon name="more-vertical" />
          </Button>
        </DropdownMenuTrigger>
        <DropdownMenuContent align="end">
          <DropdownMenuItem onSelect={() => setOpen('edit')}>
            <Icon name="edit" />
            {COPY.edit}
          </DropdownMenuItem>
          <DropdownMenuItem onSelect={() => setOpen('add')}>
            <Icon name="plus" />
            {COPY.add}
          </DropdownMenuItem>
          <DropdownMenuItem onSelect={() => void archive()}>
            <Icon name="archive" />
            {COPY.archive}
          </DropdownMenuItem>
        </DropdownMenuContent>
      </DropdownMenu>
      <GroupDialog group={open === 'edit' ? group : null} data={data} onClose={close} />
      <AddCampaignsDialog group={open === 'add' ? group : null} data={data} onClose={close} />
    </>
  )
}
