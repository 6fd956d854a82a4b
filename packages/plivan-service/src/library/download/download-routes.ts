import { statSync } from 'node:fs'
import { Readable } from 'node:stream'
import { DownloadLibrarySchema } from '@plivan/contract/records/library-actions.ts'
import type { LibraryDownload } from '@plivan/contract/records/library.ts'
import { fillTemplate } from '@plivan/contract/routes.ts'
import { z } from 'zod'
import { parseOrRefuse } from '../../http/answer-routes.ts'
import { fileAnswer } from '../../http/file-answer.ts'
import { refuse } from '../../http/refuse.ts'
import { mimeOf } from '../../media/mimes.ts'
import type { Call, Service, ServiceModule } from '../../module.ts'
import { productsOf } from '../../products/stored-product.ts'
import { expectItem, hasFile, type StoredItem } from '../stored-item.ts'
import { fileNameOf, folderOf, plainName, uniquePaths } from './file-names.ts'
import { zip, ZIP_MAX_BYTES } from './zip.ts'

const TicketSchema = z.object({ ticket: z.string() })
const USUAL_FOLDER = 'Creatives'

type Choice = z.output<typeof DownloadLibrarySchema>

/** Serves the files of Library rows: a single file as it is, several files in an archive. */
export function downloadRoutes({ store, files }: Service): ServiceModule['routes'] {
  const pathOf = ({ url }: StoredItem) => files.pathOf(files.nameAt(url) ?? '')

  /** Leaves out rows that are still being made. */
  function finishedOf(call: Call, { ids }: Choice) {
    const items = [...new Set(ids)].flatMap((id) => store.get('libraryItems', id) ?? [])
    const own = items.filter(({ organizationId }) => organizationId === call.organization.id)
    const finished = own.filter(hasFile)
    return finished.length > 0 ? finished : refuse('CONFLICT', 'None of these is finished yet.')
  }

  return {
    'GET /api/library/assets/:id/file'(call) {
      const item = expectItem(store, call, call.param('id'))
      if (!hasFile(item)) return refuse('CONFLICT', 'This is still being made.')
      return fileAnswer(call.request, pathOf(item), mimeOf(files.nameAt(item.url) ?? ''))
    },

    'POST /api/library/download'(call): LibraryDownload {
      const choice = call.body(DownloadLibrarySchema)
      const items = finishedOf(call, choice)
      const [first] = items
      if (first && items.length === 1) {
        const path = fillTemplate('/api/library/assets/:id/file', { id: first.id })
        return { kind: 'file', path, filename: fileNameOf(first), ticket: null, count: 1 }
      }
      const size = items.reduce((sum, item) => sum + statSync(pathOf(item)).size, 0)
      // Leaves room for the file names.
      if (size > 0.99 * ZIP_MAX_BYTES) {
        refuse('PAYLOAD_TOO_LARGE', 'These are too large for one file. Choose fewer.')
      }
      return {
        kind: 'zip',
        path: '/api/library/download/zip',
        filename: `${folderName(choice)}.zip`,
        ticket: Buffer.from(JSON.stringify(choice)).toString('base64url'),
        count: items.length,
      }
    },

    /** The ticket contains the whole selection, so nothing has to be stored. */
    'POST /api/library/download/zip'(call) {
      const choice = readTicket(call.body(TicketSchema).ticket)
      const items = finishedOf(call, choice)
      const products = productsOf(store, call.organization.id)
      const names = uniquePaths(
        items.map((item) =>
          [folderName(choice), folderOf(item, choice.sort ?? 'none', products), fileNameOf(item)]
            .filter(Boolean)
            .join('/'),
        ),
      )
      const packed = items.map((item, at) => ({ name: names[at] ?? item.id, path: pathOf(item) }))
      const archive = Readable.toWeb(Readable.from(zip(packed)))
      return new Response(archive, { headers: { 'content-type': 'application/zip' } })
    },
  }
}

const folderName = ({ folder }: Choice) => plainName(folder ?? '') || USUAL_FOLDER

function readTicket(ticket: string) {
  try {
    return parseOrRefuse(
      DownloadLibrarySchema,
      JSON.parse(Buffer.from(ticket, 'base64url').toString()),
    )
  } catch {
    return refuse('VALIDATION', 'This download is not there any more. Start it again.')
  }
}
