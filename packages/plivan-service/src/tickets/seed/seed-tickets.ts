import type { MessageQuote } from '@plivan/contract/records/message.ts'
import { demoId } from '../../accounts/demo-accounts.ts'
import type { Change } from '../../store/store.ts'
import type { Desk } from '../desk.ts'
import { newChat } from '../new-chat.ts'
import { bringInto } from '../states.ts'
import type { TicketFile } from '../ticket-file.ts'
import type { TicketOffice } from '../ticket-office.ts'
import { readId } from '../unread.ts'
import { LOOKING_CHATS, type SeedChat, SHOP_CHATS } from './chats.ts'

const MINUTE_MS = 60_000

const SHOPS: [owner: string, chats: SeedChat[]][] = [
  ['paying@mail.example', SHOP_CHATS],
  ['company@fernandember.example', SHOP_CHATS],
  ['looking@mail.example', LOOKING_CHATS],
]

/** Every chat comes to its state by living up to it, so that its history is there as well. */
export function seedTickets(office: TicketOffice, change: Change) {
  const { shop, work } = office

  function open(desk: Desk, owner: string, number: number, chat: SeedChat) {
    const id = change.newId('ticket')
    const file = newChat(chat, {
      id,
      number,
      organizationId: demoId('organization', owner),
      userId: demoId('account', owner),
      at: desk.at(),
    })
    desk.keep({ file, news: [{ type: 'ticket.created', message: file.title }] })
    bringInto(desk, shop, id, chat.state)
    if (chat.followUp) {
      const { request: text, state, isEdit } = chat.followUp
      desk.wait(5 * MINUTE_MS)
      const quote = isEdit ? quoteLast(desk.get(id)) : undefined
      desk.happen(id, { do: 'write', said: { text, ...(quote && { quote }) } })
      bringInto(desk, shop, id, state)
    }
    if (chat.archived) {
      const archived = { ...desk.get(id), archivedAt: desk.at() }
      desk.keep({ file: archived, news: [{ type: 'ticket.archived', message: 'In the archive' }] })
    }
    // What came in within the last hour is still news.
    const readAt = chat.minutesAgo < 60 ? file.requests[0]?.createdAt : desk.at()
    for (const { id: ticketId } of [file, ...desk.jobsOf(desk.get(id))]) {
      const account = demoId('account', owner)
      change.put('ticketReads', { id: readId(account, ticketId), readAt: readAt ?? desk.at() })
    }
  }

  for (const [owner, chats] of SHOPS) {
    let number = 1
    for (const chat of [...chats].reverse()) {
      const at = new Date(Date.parse(change.at) - chat.minutesAgo * MINUTE_MS).toISOString()
      number = work(
        change,
        (desk) => {
          open(desk, owner, number, chat)
          return desk.lastNumber(demoId('organization', owner)) + 1
        },
        { at, asleep: true },
      )
    }
  }
}

/** The chat's finished video, as words that change it show it. */
function quoteLast({ variants }: TicketFile): MessageQuote | undefined {
  const video = variants.findLast(({ saved }) => saved)
  if (!video) return undefined
  const { id: variantId, version, name, keyframeUrl, saved } = video
  const pictureUrl = keyframeUrl ?? undefined
  return { variantId, version, name, pictureUrl, assetId: saved?.assetId, opensRound: true }
}
