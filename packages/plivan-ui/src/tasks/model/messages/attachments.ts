import type { UploadKind } from '@plivan/contract/records/upload.ts'
import type { IconName } from '../../../kit/look/icon.tsx'
import { isSocialVideoLink } from './social-link.ts'

export function attachmentIcon(kind: UploadKind, url?: string | null): IconName {
  switch (kind) {
    case 'image':
    case 'video':
      return kind
    case 'text':
      return 'type'
    case 'url':
      return isSocialVideoLink(url) ? 'instagram' : 'link'
    case 'file':
      return 'link'
  }
}

let drafts = 0

/** The count distinguishes drafts that were created in the same millisecond. */
export const draftKey = (now: number) => `draft-${now}-${(drafts += 1)}`

/** The files from a file chooser, a drop or the clipboard. */
export const filesOf = (list: FileList | null | undefined) => [...(list ?? [])]
