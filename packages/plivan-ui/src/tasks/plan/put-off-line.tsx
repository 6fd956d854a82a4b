import { Button } from '../../kit/buttons/button.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { APPROVAL_COPY as COPY } from './approval-copy.ts'
import { laterUndo, usePutOffPressed } from './put-off.ts'

/** Stands in place of the approval while the operator has put the plan off. */
export function PutOffLine({ ticketId }: { ticketId: string }) {
  const isBusy = usePutOffPressed(ticketId)
  return (
    <div className="flex items-center gap-2.5 p-3 pl-4 text-14 text-ink-2">
      <Icon name="clock" size={16} className="text-ink-3" />
      <span className="min-w-0 flex-1">{COPY.putOff}</span>
      <Button size="sm" disabled={isBusy} onClick={() => void laterUndo(ticketId)}>
        {COPY.decideNow}
      </Button>
    </div>
  )
}
