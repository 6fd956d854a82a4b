import type { Service, ServiceModule } from '../module.ts'
import { ticketControls } from './controls.ts'
import { boardRoutes } from './routes/board-routes.ts'
import { reviewRoutes } from './routes/review-routes.ts'
import { runRoutes } from './routes/run-routes.ts'
import { talkRoutes } from './routes/talk-routes.ts'
import { seedTickets } from './seed/seed-tickets.ts'
import { silentVideos } from './silent-videos.ts'
import { openTicketOffice } from './ticket-office.ts'

/** Chats, from the first words to the finished videos. `life/live.ts` tells what happens to one. */
export function createTicketsModule(service: Service): ServiceModule {
  const office = openTicketOffice(service)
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
    pages: (app) => silentVideos(app, service),
  }
}
