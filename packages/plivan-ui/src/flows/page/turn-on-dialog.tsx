import { useNavigate } from 'react-router'
import { Button } from '../../kit/buttons/button.tsx'
import { DialogFooter, focusDialog } from '../../kit/layers/dialog.tsx'
import { useLastShown } from '../../kit/layers/last-shown.ts'
import { TitledDialog } from '../../kit/layers/titled-dialog.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { TileIcon } from '../../kit/tiles/tile-icon.tsx'
import { FlowArt } from '../canvas/flow-art.tsx'
import { KeyValues } from '../canvas/parts.tsx'
import { RETARGETING_COPY } from '../retargeting-copy.ts'
import { useRetargeting } from '../use-retargeting.ts'

const COPY = RETARGETING_COPY.confirm

interface TurnOnDialogProps {
  flowId: string | null
  onClose: () => void
  onTurnOn: (flowId: string) => void
}

/** Explains what a flow will do before it is turned on. */
export function TurnOnDialog({ flowId, onClose, onTurnOn }: TurnOnDialogProps) {
  const { confirm, isLive } = useRetargeting()
  const navigate = useNavigate()
  const asked = confirm(flowId)
  const last = useLastShown(asked)
  if (!last) return null
  const { title, sub, first, rows, route } = last

  function turnOn() {
    onClose()
    if (flowId && !isLive(flowId)) onTurnOn(flowId)
  }

  return (
    <TitledDialog
      open={asked !== undefined}
      onClose={onClose}
      size="sm"
      title={title}
      sub={sub}
      onOpenAutoFocus={focusDialog}
    >
      <div>
        <div className="mb-2 flex items-center gap-3 rounded-md bg-glass-1 p-3">
          {first.kind === 'ad' ? (
            <FlowArt art={first.art} size="tile" play />
          ) : (
            <TileIcon>
              <Icon name={first.ico} />
            </TileIcon>
          )}
          <div className="min-w-0">
            <p className="text-12 text-ink-3">{first.label}</p>
            <p className="truncate text-14 font-semibold">{first.title}</p>
          </div>
        </div>
        <KeyValues rows={rows} />
      </div>
      <DialogFooter>
        <Button variant="ghost" onClick={onClose}>
          {COPY.cancel}
        </Button>
        <Button
          onClick={() => {
            onClose()
            void navigate(route)
          }}
        >
          {COPY.steps}
        </Button>
        <Button variant="primary" onClick={turnOn}>
          <Icon name="zap" />
          {COPY.turnOn}
        </Button>
      </DialogFooter>
    </TitledDialog>
  )
}
