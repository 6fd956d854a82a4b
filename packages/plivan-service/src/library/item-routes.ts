import {
  ChangeLibraryItemSchema,
  SwitchMusicSchema,
} from '@plivan/contract/records/library-actions.ts'
import type { MusicState } from '@plivan/contract/records/media-states.ts'
import { refuse } from '../http/refuse.ts'
import type { ServiceModule } from '../module.ts'
import type { SavedAs } from '../tickets/life/kept-results.ts'
import { filmWithMusic } from '../tickets/music.ts'
import type { TicketOffice } from '../tickets/ticket-office.ts'
import { expectItem, itemAnswer, putItem, type StoredItem, withVersion } from './stored-item.ts'

/** The routes that change single rows. If a row is a chat's result, the chat is updated as well. */
export function itemRoutes({ service, work }: TicketOffice): ServiceModule['routes'] {
  const { store, files } = service

  const keep = (item: StoredItem) => itemAnswer(store.commit((change) => putItem(change, item)))

  /** Returns the ticket of the row's result, unless a newer run has replaced the result. */
  const ticketOf = ({ ticketId, variantId }: StoredItem) =>
    store
      .all('tickets')
      .find(({ remoteId, variants }) =>
        remoteId === ticketId ? variants.some(({ id }) => id === variantId) : false,
      )

  /**
   * Updates the result in its chat, which also lists the results of earlier runs, and in the job
   * that made it.
   */
  function changeInChat({ ticketId, chatId, variantId, textVersion }: StoredItem, change: SavedAs) {
    // A copy with text belongs to the chat, but is none of its results.
    if (textVersion) return
    const tickets = store
      .all('tickets')
      .filter(({ remoteId }) => remoteId === ticketId || remoteId === chatId)
    store.commit((commit) =>
      work(commit, (desk) => {
        for (const { id } of tickets) desk.changeSaved(id, variantId, change)
      }),
    )
  }

  return {
    'PATCH /api/library/assets/:id'(call) {
      const item = expectItem(store, call, call.param('id'))
      const { name, product } = call.body(ChangeLibraryItemSchema)
      if (product !== undefined) return keep({ ...item, product, givenProduct: product })
      if (name === undefined) return refuse('VALIDATION', 'There is nothing to change.')
      changeInChat(item, { name })
      return keep({ ...expectItem(store, call, item.id), givenName: name })
    },

    'POST /api/library/assets/:id/music'(call) {
      const item = expectItem(store, call, call.param('id'))
      const { on } = call.body(SwitchMusicSchema)
      if ((item.music ?? 'none') === 'none') refuse('CONFLICT', 'There is no music in this.')
      const ticket = ticketOf(item)
      if (ticket) {
        store.commit((change) =>
          work(change, (desk) => desk.switchMusic(ticket.id, item.variantId, on, item.url)),
        )
        return keep(expectItem(store, call, item.id))
      }
      const url = filmWithMusic(files, item.url, on) ?? item.url
      const music: MusicState = on ? 'on' : 'removed'
      const versions = item.versions.map((made) =>
        made.url === item.url ? { ...made, url, music } : made,
      )
      return keep({ ...item, url, versions, music })
    },

    'POST /api/library/assets/:id/versions/:version/use'(call) {
      const item = expectItem(store, call, call.param('id'))
      const wanted = item.versions.find(({ version }) => version === Number(call.param('version')))
      if (!wanted) return refuse('NOT_FOUND', 'This version is not there any more.')
      changeInChat(item, { version: wanted.version })
      return keep(withVersion(expectItem(store, call, item.id), wanted))
    },
  }
}
