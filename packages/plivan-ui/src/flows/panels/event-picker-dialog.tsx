import { Dialog, DialogContent, DialogDescription, DialogTitle } from '../../kit/layers/dialog.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { TileIcon } from '../../kit/tiles/tile-icon.tsx'
import { TRIGGER_PEOPLE_DAYS, type Trigger } from '../records/panel.ts'
import type { EventChoice } from '../records/trigger-def.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'
import { PickerBody } from './picker-body.tsx'

const COPY = RETARGETING_COPY.side.picker

interface EventPickerDialogProps {
  open: boolean
  onClose: () => void
  /** The event that is currently set. */
  current?: Trigger | undefined
  /** The shop whose events are shown first. With `lockProject`, only its events can be picked. */
  projectId?: string
  lockProject?: boolean
  onPick: (choice: EventChoice) => void
  title?: string
  sub?: string
}

/** Picks an event from the shop's analytics. Pressing an event selects it and closes the dialog. */
export const EventPickerDialog = ({
  open,
  onClose,
  current,
  projectId,
  lockProject = false,
  onPick,
  title = COPY.title,
  sub = COPY.sub(TRIGGER_PEOPLE_DAYS),
}: EventPickerDialogProps) => (
  <Dialog open={open} onOpenChange={(next) => !next && onClose()}>
    <DialogContent size="md">
      <div className="flex items-center gap-3.5 pr-8">
        <TileIcon tone="blue">
          <Icon name="zap" />
        </TileIcon>
        <div className="min-w-0">
          <DialogTitle>{title}</DialogTitle>
          <DialogDescription>{sub}</DialogDescription>
        </div>
      </div>
      <PickerBody
        current={current}
        projectId={projectId ?? current?.projectId}
        lock={lockProject}
        onPick={(choice) => {
          onPick(choice)
          onClose()
        }}
      />
    </DialogContent>
  </Dialog>
)
