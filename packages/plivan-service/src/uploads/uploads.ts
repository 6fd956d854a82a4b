import { truncate } from 'node:fs/promises'
import { join } from 'node:path'
import type { Upload, UploadKind } from '@plivan/contract/records/upload.ts'
import { z } from 'zod'
import { fileAnswer } from '../http/file-answer.ts'
import { refuse } from '../http/refuse.ts'
import { mediaUrl } from '../media/media-files.ts'
import type { Service, ServiceModule } from '../module.ts'
import type { Stored } from '../store/tables.ts'
import { receiveFile } from './receive-file.ts'

/** A file that somebody of the organisation uploaded. Its bytes lie in the files folder. */
export interface StoredUpload {
  id: string
  organizationId: string
  ticketId: string | null
  name: string
  mime: string
  size: number
}

export const uploadOf = (upload: Stored<'uploads'>): Upload => ({
  id: upload.id,
  ticketId: upload.ticketId,
  name: upload.name,
  kind: kindOf(upload.mime),
  mime: upload.mime,
  size: upload.size,
  url: mediaUrl(`/api/uploads/${upload.id}`),
  readState: 'read',
  readError: null,
  createdAt: upload.createdAt,
})

function kindOf(mime: string): UploadKind {
  const [kind] = mime.split('/')
  return kind === 'image' || kind === 'video' || kind === 'text' ? kind : 'file'
}

export function createUploadsModule({ store, filesFolder }: Service): ServiceModule {
  return {
    name: 'uploads',
    routes: {
      async 'POST /api/uploads'({ request, organization }) {
        const id = store.commit((change) => change.newId('upload'))
        const file = await receiveFile(request, join(filesFolder, id))
        if (!file) return refuse('VALIDATION', 'No file came with the request.')
        const { name, mime, size } = file
        const upload = store.commit((change) =>
          change.put('uploads', {
            id,
            organizationId: organization.id,
            ticketId: null,
            name,
            mime: mime || 'application/octet-stream',
            size,
          }),
        )
        return uploadOf(upload)
      },
      'GET /api/uploads/:id'({ request, param, organization }) {
        const upload = store.get('uploads', param('id'))
        if (upload?.organizationId !== organization.id) {
          return refuse('NOT_FOUND', 'This file is not there any more.')
        }
        return fileAnswer(request, join(filesFolder, upload.id), upload.mime)
      },
    },
    controls: {
      'uploads/grow': {
        about: 'Makes the upload {"id"} as long as {"bytes"}, to download a file of any size',
        async run(body) {
          const { id, bytes } = body(z.object({ id: z.string(), bytes: z.number() }))
          const upload = store.get('uploads', id) ?? refuse('NOT_FOUND', 'There is no such upload.')
          await truncate(join(filesFolder, id), bytes)
          store.commit((change) => change.put('uploads', { ...upload, size: bytes }))
        },
      },
    },
  }
}
