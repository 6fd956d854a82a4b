import { LIBRARY_TEXT_STATUSES } from '@plivan/contract/records/media-states.ts'
import { z } from 'zod'
import { findAccount } from '../accounts/account.ts'
import { DEMO_ACCOUNTS } from '../accounts/demo-accounts.ts'
import { refuse } from '../http/refuse.ts'
import type { Service, ServiceModule } from '../module.ts'
import { putItem, type StoredItem } from './stored-item.ts'
import { filmWithWords } from './text-versions/film-with-words.ts'
import { drawnAgain, failed, finished } from './text-versions/text-version.ts'

const FillSchema = z.object({
  email: z.string().default(DEMO_ACCOUNTS[0]?.email ?? ''),
  count: z.int().min(1).max(50_000).default(10_000),
})
const TextSchema = z.object({
  id: z.string().optional(),
  status: z.enum(LIBRARY_TEXT_STATUSES),
  error: z.string().default('The film could not be read.'),
})

/** The time between two generated rows, so that ten thousand rows cover about a year. */
const APART_MS = 50 * 60_000

/** The control calls that change the Library for tests and demonstrations. */
export function libraryControls({ store, media }: Service): ServiceModule['controls'] {
  const namedRow = (id: string) =>
    store.get('libraryItems', id) ?? refuse('NOT_FOUND', 'There is no such row.')

  const rowsBeingDrawn = () =>
    store.all('libraryItems').filter(({ textVersion }) => textVersion?.status === 'rendering')

  function withText(item: StoredItem, { status, error }: z.output<typeof TextSchema>) {
    if (status === 'rendering') return drawnAgain(item)
    if (status === 'failed') return failed(item, error)
    const source = store.get('libraryItems', item.textVersion?.from ?? '')
    const worded = source && filmWithWords(media, source.url)
    return worded
      ? finished(item, worded.film, new Date().toISOString())
      : refuse('VALIDATION', 'The shop has no film that shows words over this one.')
  }

  return {
    'library/fill': {
      about:
        'Adds {"count": 10000} finished videos and pictures of all shapes to the Library of {"email"}',
      run(body) {
        const { email, count } = body(FillSchema)
        const account = findAccount(store, email) ?? refuse('NOT_FOUND', `Nobody has ${email}.`)
        const { organizationId, id: createdBy } = account
        const models = store
          .all('libraryItems')
          .filter(({ kind, verdict }) => kind === 'ad' && verdict === 'approved')
        // The copies do not belong to the chats of their originals.
        const owner = { organizationId, createdBy, chatId: null, ticketId: null }
        store.commit((change) => {
          for (let number = count; number >= 1; number -= 1) {
            const model = models[number % models.length]
            if (!model) return
            const id = change.newId('asset')
            const runName = `${model.runName}, ${number}`
            const item = { ...model, ...owner, id, variantId: id, runName, givenName: null }
            const from = new Date(Date.parse(change.at) - number * APART_MS).toISOString()
            // One event is enough to make the pages reload the Library.
            if (number === 1) putItem(change, item, from)
            else change.put('libraryItems', item, from)
          }
        })
      },
    },
    'library/text': {
      about:
        'Ends the drawing of the text version {"id"}, or of all: {"status"} is "ready", "failed" with an "error", or "rendering"',
      run(body) {
        const end = body(TextSchema)
        const rows = end.id ? [namedRow(end.id)] : rowsBeingDrawn()
        store.commit((change) => {
          for (const row of rows) putItem(change, withText(row, end))
        })
      },
    },
  }
}
