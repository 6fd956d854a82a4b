import type { MessageQuote } from '@plivan/contract/records/message.ts'
import { demoId } from '../../accounts/demo-accounts.ts'
import { demoProjectId } from '../../projects/demo-projects.ts'
import type { Change } from '../../store/store.ts'
import type { Desk } from '../desk.ts'
import { newChat } from '../new-chat.ts'
import { bringInto } from '../states.ts'
import type { TicketFile } from '../ticket-file.ts'
import type { TicketOffice } from '../ticket-office.ts'
import { ticketReadId } from '../unread.ts'
import { LOOKING_CHATS, type SeedChat, SHOP_CHATS } from './chats.ts'

const MINUTE_MS = 60_000

interface SeedShop {
  owner: string
  /** Another member, who has chats of their own. */
  colleague?: string
  chats: SeedChat[]
}

const SHOPS: SeedShop[] = [
  { owner: 'paying@mail.example', colleague: 'nils@mail.example', chats: SHOP_CHATS },
  {
    owner: 'company@fernandember.example',
    colleague: 'jonas@fernandember.example',
    chats: SHOP_CHATS,
  },
  { owner: 'looking@mail.example', chats: LOOKING_CHATS },
]

/** Plays every chat from its beginning, so that each has its whole history. */
export function seedTickets(office: TicketOffice, change: Change) {
  const { work } = office

  function open(
    desk: Desk,
    { owner, colleague = owner }: SeedShop,
    number: number,
    chat: SeedChat,
  ) {
    const id = change.newId('ticket')
    const projectId = chat.project && demoProjectId(owner, chat.project)
    const file = newChat(
      { ...chat, projectId },
      {
        id,
        number,
        organizationId: demoId('organization', owner),
        userId: demoId('account', chat.isColleagues ? colleague : owner),
        at: desk.at(),
      },
    )
    desk.keep({ file, news: [{ type: 'ticket.created', message: file.title }] })
    bringInto(desk, id, chat.state)
    if (chat.followUp) {
      const { request: text, state, isEdit } = chat.followUp
      desk.wait(5 * MINUTE_MS)
      const quote = isEdit ? quoteLast(desk.get(id)) : undefined
      desk.happen(id, { do: 'write', said: { text, ...(quote && { quote }) } })
      bringInto(desk, id, state)
    }
    if (chat.archived) {
      const archived = { ...desk.get(id), archivedAt: desk.at() }
      desk.keep({ file: archived, news: [{ type: 'ticket.archived', message: 'In the archive' }] })
    }
    // Chats of the last hour stay unread.
    const readAt = chat.minutesAgo < 60 ? file.requests[0]?.createdAt : desk.at()
    for (const { id: ticketId } of [file, ...desk.jobsOf(desk.get(id))]) {
      for (const member of new Set([owner, colleague])) {
        const read = ticketReadId(demoId('account', member), ticketId)
        change.put('ticketReads', { id: read, readAt: readAt ?? desk.at() })
      }
    }
  }

  for (const shop of SHOPS) {
    let number = 1
    for (const chat of [...shop.chats].reverse()) {
      const at = new Date(Date.parse(change.at) - chat.minutesAgo * MINUTE_MS).toISOString()
      number = work(
        change,
        (desk) => {
          open(desk, shop, number, chat)
          return desk.lastNumber(demoId('organization', shop.owner)) + 1
        },
        { at, asleep: true },
      )
    }
  }
}

/** Quotes the chat's finished video, for a message that changes it. */
function quoteLast({ variants }: TicketFile): MessageQuote | undefined {
  const video = variants.findLast(({ saved }) => saved)
  if (!video) return undefined
  const { id: variantId, version, name, keyframeUrl, saved } = video
  const pictureUrl = keyframeUrl ?? undefined
  return { variantId, version, name, pictureUrl, assetId: saved?.assetId, opensRound: true }
}
