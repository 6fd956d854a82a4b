import type { Ticket } from '@plivan/contract/records/ticket.ts'
import { useTicketActivity } from '../../core/events/use-ticket-activity.ts'
import {
  Drawer,
  DrawerBody,
  DrawerContent,
  DrawerHeader,
  DrawerTitle,
} from '../../kit/layers/drawer.tsx'
import { useJobRows, useSheetSnapshots } from '../state/use-job-rows.ts'
import { ActivityFeed } from './activity-feed.tsx'
import { HISTORY_COPY as COPY } from './history-copy.ts'

interface HistoryDrawerProps {
  ticket: Ticket
  open: boolean
  onOpenChange: (open: boolean) => void
}

/** Shows everything that happened in a chat, in a drawer beside it. */
export const HistoryDrawer = ({ ticket, open, onOpenChange }: HistoryDrawerProps) => (
  <Drawer open={open} onOpenChange={onOpenChange}>
    <DrawerContent aria-describedby={undefined}>
      <DrawerHeader>
        <DrawerTitle>{COPY.title(ticket.number)}</DrawerTitle>
      </DrawerHeader>
      <DrawerBody>
        <History ticket={ticket} />
      </DrawerBody>
    </DrawerContent>
  </Drawer>
)

/** Reads the history only while the drawer is open. */
function History({ ticket }: Pick<HistoryDrawerProps, 'ticket'>) {
  const { events, loading, error } = useTicketActivity(ticket.id)
  const rows = useJobRows(ticket)
  const { jobs: sheets } = useSheetSnapshots(rows)
  return (
    <ActivityFeed
      events={events}
      execution={ticket.execution}
      loading={loading}
      error={error}
      heading={COPY.steps}
      milestones
      jobs={rows.flatMap((row) => {
        const held = row.ticket && sheets[row.ticket.id]
        return held ? { row, ticket: held.ticket } : []
      })}
    />
  )
}
