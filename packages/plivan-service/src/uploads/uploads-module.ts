import { rm, truncate } from 'node:fs/promises'
import { AttachLinkSchema, type Upload } from '@plivan/contract/records/upload.ts'
import { z } from 'zod'
import { fileAnswer } from '../http/file-answer.ts'
import { refuse } from '../http/refuse.ts'
import { extensionOf } from '../media/mimes.ts'
import type { Service, ServiceModule } from '../module.ts'
import { pictureSize } from './picture-size.ts'
import { claimsPicture, isReadablePicture } from './readable-picture.ts'
import { receiveFile } from './receive-file.ts'
import { UNREAD, uploadOf } from './stored-upload.ts'

/** Stores uploaded files and links. Chats and the Library refer to them by their ids. */
export function createUploadsModule({ store, files }: Service): ServiceModule {
  return {
    name: 'uploads',
    records: { edition: 1, tables: ['uploads'] },
    routes: {
      async 'POST /api/uploads'({ request, organization }): Promise<Upload> {
        const id = store.commit((change) => change.newId('upload'))
        const nameFor = (mime: string) => `uploads/${id}${extensionOf(mime)}`
        const sent = await receiveFile(request, (mime) => files.pathOf(nameFor(mime)))
        if (!sent) return refuse('VALIDATION', 'No file came with the request.')
        const { name, mime, size } = sent
        const path = files.pathOf(nameFor(mime))
        if (claimsPicture(sent) && !(await isReadablePicture(path))) {
          await rm(path)
          refuse('VALIDATION', `${name} cannot be read here. Save it as JPEG or PNG.`)
        }
        // A photo with broken metadata can still be shown.
        const pixels = mime.startsWith('image/') ? await pictureSize(path).catch(() => ({})) : {}
        const type = mime || 'application/octet-stream'
        const file = { name: nameFor(mime), mime: type, size, ...pixels }
        const url = files.addressOf(file.name)
        const owner = { organizationId: organization.id, ticketId: null }
        return uploadOf(
          store.commit((change) =>
            change.put('uploads', { id, ...owner, name, file, url, ...UNREAD }),
          ),
        )
      },
      'POST /api/uploads/url'({ body, organization }): Upload {
        const { url, name = url } = body(AttachLinkSchema)
        const owner = { organizationId: organization.id, ticketId: null }
        // A picture that is dragged out of the Library arrives as its address.
        const own = store
          .all('uploads')
          .find((held) => held.organizationId === organization.id && held.url === url)
        const file = own?.file ?? null
        return uploadOf(
          store.commit((change) => {
            const id = change.newId('upload')
            return change.put('uploads', { id, ...owner, name, file, url, ...UNREAD })
          }),
        )
      },
      'GET /api/uploads/:id'({ request, param, organization }) {
        const upload = store.get('uploads', param('id'))
        if (upload?.organizationId !== organization.id || !upload.file) {
          return refuse('NOT_FOUND', 'This file is not there any more.')
        }
        return fileAnswer(request, files.pathOf(upload.file.name), upload.file.mime)
      },
    },
    controls: {
      'uploads/grow': {
        about: 'Makes the upload {"id"} as long as {"bytes"}, to download a file of any size',
        async run(body) {
          const { id, bytes } = body(z.object({ id: z.string(), bytes: z.number() }))
          const upload = store.get('uploads', id)
          if (!upload?.file) return refuse('NOT_FOUND', 'There is no such upload.')
          await truncate(files.pathOf(upload.file.name), bytes)
          const file = { ...upload.file, size: bytes }
          store.commit((change) => change.put('uploads', { ...upload, file }))
        },
      },
    },
  }
}
