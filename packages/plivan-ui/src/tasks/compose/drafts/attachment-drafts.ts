import type { Product } from '@plivan/contract/records/product.ts'
import type { Upload, UploadRole } from '@plivan/contract/records/upload.ts'
import { createStore } from 'zustand/vanilla'
import { api } from '../../../core/api/api.ts'
import { isAbortError } from '../../../core/errors/abort.ts'
import { errorMessage } from '../../../core/errors/api-error.ts'
import { sanitizeUrl } from '../../../kit/media/sanitize-url.ts'
import { draftKey } from '../../model/messages/attachments.ts'
import { COMPOSER_COPY as COPY } from '../composer-copy.ts'
import {
  type AttachmentDraft,
  doneUploads,
  type DraftOptions,
  isUnderWay,
  kindOfFile,
  roleTextsOf,
  rolesOf,
} from './attachment-draft.ts'
import { productSource, productUploadSource } from './draft-source.ts'

export const ATTACHMENT_MAX_BYTES = 200 * 1024 * 1024
/** More parallel uploads would only slow each other down. */
const UPLOADS_AT_ONCE = 4

interface LinkOptions extends DraftOptions {
  name?: string | undefined
  /** Called once the server has the link. If it returns false, the link is removed. */
  wanted?: () => boolean
}

export type AttachmentDrafts = ReturnType<typeof createAttachmentDrafts>

/** Creates the store for the files of one message box. Files upload as soon as they are added. */
export function createAttachmentDrafts() {
  const store = createStore<{ drafts: readonly AttachmentDraft[] }>(() => ({ drafts: [] }))
  const held = () => store.getState().drafts
  const show = (drafts: readonly AttachmentDraft[]) => store.setState({ drafts })

  /** Does nothing if the draft was removed. */
  const change = (key: string, next: Partial<AttachmentDraft>) =>
    show(held().map((draft) => (draft.key === key ? { ...draft, ...next } : draft)))

  function remove(...keys: string[]) {
    for (const { key, preview } of held()) {
      if (preview && keys.includes(key)) URL.revokeObjectURL(preview)
    }
    show(held().filter(({ key }) => !keys.includes(key)))
    startUploads()
  }

  function startUploads() {
    const running = held().filter(({ status, file }) => status === 'uploading' && file).length
    const waiting = held().filter(({ status }) => status === 'queued')
    for (const draft of waiting.slice(0, Math.max(UPLOADS_AT_ONCE - running, 0))) {
      if (draft.file) void upload(draft, draft.file)
    }
  }

  async function upload({ key, name }: AttachmentDraft, file: File) {
    change(key, { status: 'uploading' })
    try {
      const stored = await api.uploads.file(file, (progress) => change(key, { progress }))
      change(key, { status: 'done', progress: 100, upload: stored })
    } catch (error) {
      const reason = isAbortError(error) ? COPY.signedOut : errorMessage(error)
      change(key, { status: 'error', error: COPY.uploadFailed(name, reason) })
    }
    startUploads()
  }

  return {
    store,

    enqueue(files: readonly File[], options: DraftOptions = {}) {
      const isAgain = ({ status, file }: AttachmentDraft) =>
        status === 'error' &&
        files.some(({ name, size }) => name === file?.name && size === file.size)
      remove(...held().flatMap((draft) => (isAgain(draft) ? draft.key : [])))
      const added = files.map((file): AttachmentDraft => {
        const kind = kindOfFile(file)
        const isMedia = kind === 'image' || kind === 'video'
        return {
          ...newDraft(file.name, options),
          kind,
          file,
          preview: isMedia ? URL.createObjectURL(file) : null,
          ...(file.size > ATTACHMENT_MAX_BYTES && { status: 'error', error: COPY.tooLarge }),
        }
      })
      show([...held(), ...added])
      startUploads()
    },

    /** Adds files that the server already has. */
    adopt(uploads: readonly Upload[], options: DraftOptions = {}) {
      const added = uploads.map((stored): AttachmentDraft => ({
        ...newDraft(stored.name, options),
        kind: stored.kind,
        status: 'done',
        upload: stored,
      }))
      show([...held(), ...added])
    },

    /** Adds a product of the account. The server has its pictures. */
    addProduct({ slug, name, imageUrl }: Pick<Product, 'slug' | 'name' | 'imageUrl'>) {
      const product: AttachmentDraft = {
        ...newDraft(name, { source: productSource(slug), role: 'product' }),
        kind: 'url',
        status: 'done',
        preview: sanitizeUrl(imageUrl),
      }
      // A photo that served as the product is now just a photo of the added one.
      const others = held().map((draft) =>
        draft.source === productUploadSource() ? { ...draft, source: null } : draft,
      )
      show([product, ...others])
    },

    /** Attaches a link and returns whether that worked. */
    async attachReference(url: string, { name, wanted, ...options }: LinkOptions = {}) {
      const draft = { ...newDraft(name || url, options), kind: 'url', status: 'uploading' } as const
      show([...held(), draft])
      try {
        const stored = await api.uploads.link({ url, ...(name && { name }) })
        if (wanted && !wanted()) {
          remove(draft.key)
          return false
        }
        change(draft.key, { status: 'done', upload: stored })
        return true
      } catch (error) {
        change(draft.key, { status: 'error', error: COPY.referenceFailed(errorMessage(error)) })
        return false
      }
    },

    remove,

    /** Restores removed files. Interrupted uploads start again; interrupted links are dropped. */
    putBack(drafts: readonly AttachmentDraft[]) {
      const there = new Set(held().map(({ key }) => key))
      const gone = drafts.filter(
        (draft) => !there.has(draft.key) && (draft.file || !isUnderWay(draft)),
      )
      show([...gone.map(takenBack), ...held()])
      startUploads()
    },

    reset: () => remove(...held().map(({ key }) => key)),
    setAnswer: (key: string, role: UploadRole | null) => change(key, { role }),
    setAnswerText: (key: string, roleText: string) => change(key, { roleText }),
    uploadIds: () => doneUploads(held()).map(({ id }) => id),
    uploadRoles: () => rolesOf(held()),
    uploadRoleTexts: () => roleTextsOf(held()),
  }
}

/** The preview of a local file was revoked when the file was removed. */
const takenBack = (draft: AttachmentDraft): AttachmentDraft =>
  draft.file
    ? { ...draft, preview: null, status: isUnderWay(draft) ? 'queued' : draft.status }
    : draft

const newDraft = (
  name: string,
  { source = null, label = null, role = null, roleText = '' }: DraftOptions,
): AttachmentDraft => ({
  key: draftKey(Date.now()),
  kind: 'file',
  name,
  label,
  file: null,
  preview: null,
  status: 'queued',
  progress: 0,
  error: null,
  upload: null,
  source,
  role,
  roleText,
})
