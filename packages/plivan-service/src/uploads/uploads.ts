import { mkdir, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import type { Upload, UploadKind } from '@plivan/contract/records/upload.ts'
import { fileAnswer } from '../http/file-answer.ts'
import { refuse } from '../http/refuse.ts'
import { mediaUrl } from '../media/media-files.ts'
import type { Service, ServiceModule } from '../module.ts'
import type { Stored } from '../store/tables.ts'

/** A file that somebody of the organisation uploaded. Its bytes lie in the files folder. */
export interface StoredUpload {
  id: string
  organizationId: string
  ticketId: string | null
  name: string
  mime: string
  size: number
}

const UPLOAD_MAX_BYTES = 512 * 1024 * 1024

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
        const form = await request.formData().catch(() => null)
        const file = form?.get('file')
        if (!(file instanceof File)) return refuse('VALIDATION', 'No file came with the request.')
        if (file.size === 0) refuse('VALIDATION', `${file.name} is empty.`)
        if (file.size > UPLOAD_MAX_BYTES) refuse('PAYLOAD_TOO_LARGE', `${file.name} is too large.`)

        const bytes = new Uint8Array(await file.arrayBuffer())
        const id = store.commit((change) => change.newId('upload'))
        await mkdir(filesFolder, { recursive: true })
        await writeFile(join(filesFolder, id), bytes)
        const upload = store.commit((change) =>
          change.put('uploads', {
            id,
            organizationId: organization.id,
            ticketId: null,
            name: file.name,
            mime: file.type || 'application/octet-stream',
            size: file.size,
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
  }
}
