import { useRef } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import {
  Dialog,
  DialogContent,
  DialogFooter,
  DialogHeader,
  DialogTitle,
} from '../../kit/layers/dialog.tsx'
import { useLastShown } from '../../kit/layers/last-shown.ts'
import { Fact, Facts } from '../../kit/layout/facts.tsx'
import { Badge } from '../../kit/look/badge.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { TileIcon } from '../../kit/tiles/tile-icon.tsx'
import { CALENDAR_COPY } from '../calendar-copy.ts'
import {
  type ActionId,
  actionHasSparkle,
  type CalendarDetail,
  type DetailAction,
} from '../month/calendar-detail.ts'
import { badgeTone, iconName, tileTone } from '../month/item-look.ts'

/** The id of the rows, which describe the dialog to screen readers. */
const ROWS_ID = 'calendar-detail-rows'

type Act = (action: Exclude<ActionId, 'close'>, detail: CalendarDetail) => void

interface ItemDetailProps {
  detail: CalendarDetail | null
  onClose: () => void
  onAction: Act
}

export function ItemDetail({ detail, onClose, onAction }: ItemDetailProps) {
  const last = useLastShown(detail)
  return (
    <Dialog open={detail !== null} onOpenChange={(open) => !open && onClose()}>
      {last && <ItemDialog detail={last} onClose={onClose} onAction={onAction} />}
    </Dialog>
  )
}

type ItemDialogProps = ItemDetailProps & { detail: CalendarDetail }

function ItemDialog({ detail, onClose, onAction }: ItemDialogProps) {
  const box = useRef<HTMLDivElement>(null)
  const { item, tone, ico, badge, rows, actions } = detail
  return (
    <DialogContent
      ref={box}
      size="sm"
      closeLabel={CALENDAR_COPY.detail.close}
      aria-describedby={ROWS_ID}
      // Focuses the dialog itself, so that the Enter key that opened it does not also press a
      // button.
      onOpenAutoFocus={(event) => {
        event.preventDefault()
        box.current?.focus()
      }}
    >
      <DialogHeader className="flex-row items-center gap-3">
        <TileIcon tone={tileTone(tone)}>
          <Icon name={iconName(ico)} />
        </TileIcon>
        <div className="min-w-0">
          <DialogTitle className="wrap-anywhere">{item.title}</DialogTitle>
          {badge && <Badge tone={badgeTone(badge.tone)}>{badge.label}</Badge>}
        </div>
      </DialogHeader>
      <Facts id={ROWS_ID} className="[&_dd]:font-medium [&>div]:grid-cols-[88px_minmax(0,1fr)]!">
        {rows.map(([label, value]) => (
          <Fact key={label} label={label}>
            {value}
          </Fact>
        ))}
      </Facts>
      <DialogFooter>
        {actions.map((action) => (
          <ActionButton
            key={action.id}
            action={action}
            onPress={() => (action.id === 'close' ? onClose() : onAction(action.id, detail))}
          />
        ))}
      </DialogFooter>
    </DialogContent>
  )
}

function ActionButton({ action, onPress }: { action: DetailAction; onPress: () => void }) {
  const leaves = action.id === 'delete' || action.id === 'close'
  const level = leaves ? 'ghost' : 'secondary'
  return (
    <Button
      variant={action.primary ? 'primary' : level}
      className={leaves ? 'mr-auto' : ''}
      onClick={onPress}
    >
      {actionHasSparkle(action) && <Icon name="sparkle" />}
      {action.label}
    </Button>
  )
}
