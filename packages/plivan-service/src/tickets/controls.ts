import { z } from 'zod'
import { findAccount } from '../accounts/account.ts'
import { DEMO_ACCOUNTS } from '../accounts/demo-accounts.ts'
import { refuse } from '../http/refuse.ts'
import type { ServiceModule } from '../module.ts'
import type { Desk } from './desk.ts'
import { progressNews } from './life/turn.ts'
import { newChat } from './new-chat.ts'
import { restOf } from './schedule.ts'
import { bringInto, TICKET_STATES } from './states.ts'
import type { TicketFile } from './ticket-file.ts'
import type { TicketOffice } from './ticket-office.ts'

const WhoSchema = z.object({ email: z.string().default(DEMO_ACCOUNTS[0]?.email ?? '') })
const StateSchema = WhoSchema.extend({
  state: z.enum(TICKET_STATES),
  /** A chat that is there already; else a new one is filed. */
  ticket: z.string().optional(),
  title: z.string().optional(),
  request: z.string().default('Two videos for the Hearth candle, warm and quiet.'),
})
const ManySchema = WhoSchema.extend({ count: z.int().min(1).max(20_000).default(5000) })

/** What tests and demonstrations can do to chats. */
export function ticketControls(office: TicketOffice): ServiceModule['controls'] {
  const { service, shop, work, setPace } = office
  const { store } = service

  const accountOf = (email: string) =>
    findAccount(store, email) ?? refuse('NOT_FOUND', `Nobody has ${email}.`)

  return {
    'tickets/state': {
      about: `Files a chat of {"email", "title", "request"}, or takes {"ticket": id}, and puts it into {"state"}: ${TICKET_STATES.join(', ')}`,
      run(body) {
        const { email, state, ticket, ...asked } = body(StateSchema)
        const account = accountOf(email)
        return store.commit((change) =>
          work(
            change,
            (desk) => {
              const held = ticket === undefined ? undefined : desk.get(ticket)
              const filing = {
                id: held?.id ?? change.newId('ticket'),
                number: held?.number ?? desk.lastNumber(account.organizationId) + 1,
                organizationId: account.organizationId,
                userId: account.id,
                at: change.at,
              }
              const first = held
                ? { title: held.title, request: held.requests[0]?.text ?? asked.request }
                : asked
              const file = newChat(first, filing)
              desk.keep({ file, news: [{ type: 'ticket.created', message: file.title }] })
              bringInto(desk, shop, file.id, state)
              return { id: file.id }
            },
            { at: change.at },
          ),
        )
      },
    },
    'tickets/pace': {
      about: 'All work goes {"times": 10} as fast from here on, or slower below 1',
      run: (body) => setPace(body(z.object({ times: z.number().positive() })).times),
    },
    'tickets/hurry': {
      about: 'What is at work goes on until it waits for somebody: all of it, or {"ticket": id}',
      run(body) {
        const { ticket } = body(z.object({ ticket: z.string().optional() }))
        const ids = ticket ? [ticket] : store.all('tickets').map(({ id }) => id)
        store.commit((change) =>
          work(change, (desk) => {
            for (const id of ids) hurry(desk, id)
          }),
        )
      },
    },
    'tickets/many': {
      about: 'Files {"count": 5000} chats for {"email"}, all with a plan to look at',
      run(body) {
        const { email, count } = body(ManySchema)
        const { organizationId, id: userId } = accountOf(email)
        store.commit((change) =>
          work(
            change,
            (desk) => {
              const id = change.newId('ticket')
              const number = desk.lastNumber(organizationId) + 1
              const filing = { id, number, organizationId, userId, at: change.at }
              const request = 'A 15-second video for the Hearth candle. Lights off, wick lit.'
              desk.keep({ file: newChat({ request }, filing), news: [] })
              bringInto(desk, shop, id, 'plan')
              const first = JSON.stringify(desk.get(id))
              for (let more = 1; more < count; more += 1) {
                const copy: TicketFile = JSON.parse(first.replaceAll(id, change.newId('ticket')))
                desk.keep({ file: { ...copy, number: number + more }, news: [] })
              }
              const message = `${count} more chats`
              change.emit(organizationId, { type: 'ticket.reordered', ticketId: id, message })
            },
            { at: change.at },
          ),
        )
      },
    },
    'tickets/burst': {
      about: 'Sends {"count": 10000} events about the work of {"email"}, all at once',
      run(body) {
        const { email, count } = body(ManySchema)
        const { organizationId } = accountOf(email)
        const files = store.all('tickets').filter((file) => file.organizationId === organizationId)
        store.commit((change) => {
          for (let sent = 0; sent < count; sent += 1) {
            const file = files[sent % files.length]
            if (!file) return
            change.emit(organizationId, { ...progressNews(file), ticketId: file.id })
          }
        })
      },
    },
  }
}

/** Until the ticket, and then each of its jobs, waits for somebody. */
function hurry(desk: Desk, id: string) {
  while (restOf(desk.get(id)) !== undefined) desk.goOn(id)
  for (const job of desk.jobsOf(desk.get(id))) hurry(desk, job.id)
}
