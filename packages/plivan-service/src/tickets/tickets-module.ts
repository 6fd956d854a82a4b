import type { ServiceModule } from '../module.ts'
import { ticketControls } from './controls.ts'
import { boardRoutes } from './routes/board-routes.ts'
import { reviewRoutes } from './routes/review-routes.ts'
import { runRoutes } from './routes/run-routes.ts'
import { talkRoutes } from './routes/talk-routes.ts'
import { seedTickets } from './seed/seed-tickets.ts'
import type { TicketOffice } from './ticket-office.ts'

/** Chats, from the request to the finished videos. `life/live.ts` decides what happens in them. */
export function createTicketsModule(office: TicketOffice): ServiceModule {
  return {
    name: 'tickets',
    seed: (change) => seedTickets(office, change),
    routes: {
      ...boardRoutes(office),
      ...talkRoutes(office),
      ...runRoutes(office),
      ...reviewRoutes(office),
    },
    steps: {
      ticket: (change, { subject }) => office.work(change, (desk) => desk.goOn(subject)),
    },
    controls: ticketControls(office),
  }
}
