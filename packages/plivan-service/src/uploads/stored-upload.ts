import type { Upload, UploadKind } from '@plivan/contract/records/upload.ts'
import { refuse } from '../http/refuse.ts'
import type { Store } from '../store/store.ts'
import type { Stored } from '../store/tables.ts'

/** A file or link that a member of the organisation uploaded. */
export interface StoredUpload extends Pick<Upload, 'readState' | 'readError'> {
  id: string
  organizationId: string
  /** The chat that it was attached to. */
  ticketId: string | null
  name: string
  /** Null for a link. `name` is the file's name among the public files. */
  file: { name: string; mime: string; size: number; width?: number; height?: number } | null
  /** The link itself, or the file's public address. */
  url: string
}

export const UNREAD = { readState: 'unread', readError: null } as const

export const uploadOf = ({ file, ...upload }: Stored<'uploads'>): Upload => ({
  id: upload.id,
  ticketId: upload.ticketId,
  name: upload.name,
  kind: file ? kindOf(file.mime) : 'url',
  mime: file?.mime ?? null,
  size: file?.size ?? null,
  url: upload.url,
  readState: upload.readState,
  readError: upload.readError,
  createdAt: upload.createdAt,
})

function kindOf(mime: string): UploadKind {
  const [kind] = mime.split('/')
  return kind === 'image' || kind === 'video' || kind === 'text' ? kind : 'file'
}

/** Finds an upload of the organisation. A call that names any other is refused. */
export function expectUpload(store: Store, organizationId: string, id: string, field: string) {
  const upload = store.get('uploads', id)
  if (upload?.organizationId === organizationId) return upload
  return refuse('VALIDATION', 'One of the files is not there any more.', { field })
}

/** Whether the planner could read an upload. Websites named "offline" cannot be read. */
export function readByPlanner({ file, url }: StoredUpload) {
  if (file || !new URL(url).hostname.includes('offline')) {
    return { readState: 'read', readError: null } as const
  }
  return { readState: 'failed', readError: 'The website does not answer' } as const
}
