import { z } from 'zod'
import { api } from '../../core/api/api.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { createUnsent } from '../../core/storage/unsent.ts'
import type { FileRowState } from '../../kit/layout/file-row.tsx'
import { importProblem } from '../import/import-checks.ts'

export const EDIT_PICTURES_MAX = 5

export interface EditPicture {
  key: number
  name: string
  preview: string
  state: FileRowState
  /** Why the upload failed. */
  reason?: string
  uploadId?: string
}

let lastKey = 0

/** After a restart, the uploaded pictures are left, without their previews. */
const PicturesSchema = z
  .array(z.object({ name: z.string(), uploadId: z.string().optional() }))
  .transform((pictures): readonly EditPicture[] =>
    pictures.flatMap(({ name, uploadId }) => {
      if (!uploadId) return []
      return { key: (lastKey += 1), name, preview: '', state: { phase: 'done' }, uploadId }
    }),
  )

const NONE: readonly EditPicture[] = []
/** The pictures of unsent change requests, by the id of the item to change. */
const useUnsentPictures = createUnsent(NONE, {
  name: 'library-change-pictures',
  schema: PicturesSchema,
})

/** The pictures attached to a change request. They are uploaded as soon as they are added. */
export function useEditPictures(itemId: string) {
  const [pictures, setPictures] = useUnsentPictures(itemId)

  const change = (key: number, next: Partial<EditPicture>) =>
    setPictures((held) => held.map((one) => (one.key === key ? { ...one, ...next } : one)))

  async function upload(key: number, file: File) {
    try {
      const { id } = await api.uploads.file(file, (percent) =>
        change(key, { state: { phase: 'uploading', percent } }),
      )
      change(key, { state: { phase: 'done' }, uploadId: id })
    } catch (error) {
      change(key, { state: { phase: 'failed' }, reason: errorMessage(error) })
    }
  }

  function add(files: readonly File[]) {
    const added = files.slice(0, EDIT_PICTURES_MAX - pictures.length).map((file) => {
      const key = (lastKey += 1)
      const preview = URL.createObjectURL(file)
      const reason = importProblem(file)
      if (!reason) void upload(key, file)
      const state: FileRowState = reason ? { phase: 'failed' } : { phase: 'uploading', percent: 0 }
      return { key, name: file.name, preview, state, ...(reason && { reason }) }
    })
    setPictures((held) => [...held, ...added])
  }

  function remove(...keys: number[]) {
    for (const { key, preview } of pictures) {
      if (keys.includes(key)) URL.revokeObjectURL(preview)
    }
    setPictures((held) => held.filter(({ key }) => !keys.includes(key)))
  }

  return {
    pictures,
    add,
    remove,
    clear: () => remove(...pictures.map(({ key }) => key)),
    uploadIds: pictures.flatMap(({ uploadId }) => uploadId ?? []),
  }
}
