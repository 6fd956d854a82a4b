import { photoProductsOf, type Ticket } from '@plivan/contract/records/ticket.ts'

type Chat = Pick<Ticket, 'createdAt' | 'createdByUserId' | 'photoProducts'>

/** The slugs of the products in the operator's chats, most recently used first. */
export function usedLastSlugs(chats: readonly Chat[], userId: string | null | undefined) {
  const uses = chats
    .filter(({ createdByUserId }) => !userId || !createdByUserId || createdByUserId === userId)
    .flatMap((chat) =>
      photoProductsOf(chat).map(({ product, at }) => ({
        product,
        at: timeOf(at),
        begun: timeOf(chat.createdAt),
      })),
    )
    .sort((one, other) => other.at - one.at || other.begun - one.begun)
  return [...new Set(uses.map(({ product }) => product))]
}

/** An invalid time counts as the oldest. */
const timeOf = (time: string) => Date.parse(time) || 0
