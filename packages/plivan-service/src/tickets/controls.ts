import { z } from 'zod'
import { type Account, findAccount } from '../accounts/account.ts'
import { DEMO_ACCOUNTS } from '../accounts/demo-accounts.ts'
import { refuse } from '../http/refuse.ts'
import { removeItem } from '../library/stored-item.ts'
import type { ServiceModule } from '../module.ts'
import type { Change, Store } from '../store/store.ts'
import type { Desk } from './desk.ts'
import { progressNews } from './life/turn.ts'
import { newChat } from './new-chat.ts'
import { OverridesSchema, overrideFields } from './override-fields.ts'
import { jobsMadeBy, removeChat } from './remove.ts'
import { timeToNextStep } from './schedule.ts'
import { bringInto, TICKET_STATES, type TicketState } from './states.ts'
import type { TicketFile } from './ticket-file.ts'
import type { TicketOffice } from './ticket-office.ts'

const WhoSchema = z.object({ email: z.string().default(DEMO_ACCOUNTS[0]?.email ?? '') })
const StateSchema = WhoSchema.extend({
  state: z.enum(TICKET_STATES),
  /** The id of an existing chat. Without it, a new chat is created. */
  ticket: z.string().optional(),
  title: z.string().optional(),
  request: z.string().optional(),
  ...OverridesSchema.shape,
})
const REQUEST = 'Two videos for the Hearth candle, warm and quiet.'
/** The requests for states that the usual request cannot reach. */
const REQUESTS: Partial<Record<TicketState, string>> = {
  sample: 'Two videos, warm and quiet.',
  partial: 'Two videos for the Hearth candle and the Speckle mug, warm and quiet.',
}
const HurrySchema = z.object({
  ticket: z.string().optional(),
  moves: z.int().min(1).default(Infinity),
})
const ManySchema = WhoSchema.extend({ count: z.int().min(1).max(20_000).default(5000) })

/** Calls with which tests and demonstrations change chats. */
export function ticketControls(office: TicketOffice): ServiceModule['controls'] {
  const { service, work, tellUpToNow, setPace } = office
  const { store } = service

  const accountOf = (email: string) =>
    findAccount(store, email) ?? refuse('NOT_FOUND', `Nobody has ${email}.`)

  return {
    'tickets/state': {
      about: `Makes a chat of {"email", "title", "request"}, or starts {"ticket": id} again, and brings it into {"state"}: ${TICKET_STATES.join(', ')}. Fields in "run", "result", "question" and "plan" replace those of the story, such as {"run": {"queuePosition": 12}}`,
      run(body) {
        const { email, state, ticket, title, request, ...told } = body(StateSchema)
        const account = accountOf(email)
        return store.commit((change) => {
          const held = ticket === undefined ? undefined : store.get('tickets', ticket)
          if (ticket && !held) refuse('NOT_FOUND', 'There is no such chat.')
          if (held) forgetStory(store, change, held)
          const id = held?.id ?? change.newId('ticket')
          const asked = {
            title: title ?? held?.title,
            request: request ?? REQUESTS[state] ?? held?.requests[0]?.text ?? REQUEST,
            projectId: held?.projectId ?? undefined,
            labels: held?.labels,
          }
          tellUpToNow(change, (desk) => {
            const number = held?.number ?? desk.lastNumber(account.organizationId) + 1
            fileChat(desk, account, { id, number, ...asked })
            bringInto(desk, id, state, told.run)
            overrideFields(desk, id, told)
          })
          return { id }
        })
      },
    },
    'tickets/pace': {
      about: 'Makes all work {"times": 10} as fast from now on, or slower below 1',
      run: (body) => setPace(body(z.object({ times: z.number().positive() })).times),
    },
    'tickets/hurry': {
      about:
        'Finishes all work, or that of {"ticket": id}, up to the next thing that waits for the operator, or after so many "moves"',
      run(body) {
        const { ticket, moves } = body(HurrySchema)
        const ids = ticket ? [ticket] : store.all('tickets').map(({ id }) => id)
        store.commit((change) =>
          work(change, (desk) => {
            for (const id of ids) hurry(desk, id, moves)
          }),
        )
      },
    },
    'tickets/many': {
      about: 'Makes {"count": 5000} chats for {"email"}, each with a plan that waits for approval',
      run(body) {
        const { email, count } = body(ManySchema)
        const account = accountOf(email)
        const { organizationId } = account
        const request = 'A 15-second video for the Hearth candle. Lights off, wick lit.'
        store.commit((change) => {
          const id = change.newId('ticket')
          const first = tellUpToNow(change, (desk) => {
            const number = desk.lastNumber(organizationId) + 1
            fileChat(desk, account, { id, number, title: undefined, request })
            bringInto(desk, id, 'plan')
            return desk.get(id)
          })
          const told = JSON.stringify(first)
          for (let more = 1; more < count; more += 1) {
            const copy: TicketFile = JSON.parse(told.replaceAll(id, `${id}-${more}`))
            change.put('tickets', { ...copy, number: first.number + more })
          }
          const message = `${count} more chats`
          change.emit(organizationId, { type: 'ticket.reordered', ticketId: id, message })
        })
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

/** Removes the jobs and Library items that a chat has made, before its story is played again. */
function forgetStory(store: Store, change: Change, chat: TicketFile) {
  for (const job of jobsMadeBy(store, chat)) removeChat(store, change, job)
  for (const item of store.all('libraryItems')) {
    if (item.chatId === chat.remoteId) removeItem(change, item)
  }
}

interface Filed {
  id: string
  number: number
  title: string | undefined
  request: string
  projectId?: string | undefined
  labels?: string[] | undefined
}

function fileChat(
  desk: Desk,
  { organizationId, id: userId }: Account,
  { id, number, ...asked }: Filed,
) {
  const file = newChat(asked, { id, number, organizationId, userId, at: desk.at() })
  desk.keep({ file, news: [{ type: 'ticket.created', message: file.title }] })
}

/** Advances the ticket until it waits for the operator, then does the same for each of its jobs. */
function hurry(desk: Desk, id: string, moves: number) {
  for (let made = 0; made < moves && timeToNextStep(desk.get(id)) !== undefined; made += 1)
    desk.goOn(id)
  for (const job of desk.jobsOf(desk.get(id))) hurry(desk, job.id, moves)
}
