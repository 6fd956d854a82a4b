import type { FilmStudio } from '../films/film-studio.ts'
import type { ServiceModule } from '../module.ts'
import { answerAboutNext } from './answer-about-next.ts'
import { ticketControls } from './controls.ts'
import { resultDrawing } from './draw-results.ts'
import { boardRoutes } from './routes/board-routes.ts'
import { reviewRoutes } from './routes/review-routes.ts'
import { runRoutes } from './routes/run-routes.ts'
import { talkRoutes } from './routes/talk-routes.ts'
import { timeToNextStep } from './schedule.ts'
import { seedTickets } from './seed/seed-tickets.ts'
import type { TicketOffice } from './ticket-office.ts'

/** Chats, from the request to the finished videos. `life/apply-input.ts` decides what happens in them. */
export function createTicketsModule(office: TicketOffice, studio?: FilmStudio): ServiceModule {
  const drawing = studio && resultDrawing(office, studio)
  return {
    name: 'tickets',
    records: { edition: 3, tables: ['tickets', 'ticketReads'] },
    seed: (change) => seedTickets(office, change),
    answerQuestion: (question, call) => answerAboutNext(office.service, question, call),
    routes: {
      ...boardRoutes(office),
      ...talkRoutes(office),
      ...runRoutes(office),
      ...reviewRoutes(office),
    },
    steps: {
      ticket(change, { subject }) {
        const file = office.service.store.get('tickets', subject)
        // The operator may have stopped the ticket while its film was being drawn.
        if (!file || timeToNextStep(file) === undefined) return
        // Once its film is drawn, the ticket gets another step.
        if (!drawing?.isAwaited(subject)) office.work(change, (desk) => desk.goOn(subject))
      },
    },
    ...(drawing && { start: drawing.start }),
    controls: ticketControls(office),
  }
}
