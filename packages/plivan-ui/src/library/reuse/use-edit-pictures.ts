import { useEffect, useRef, useState } from 'react'
import { api } from '../../core/api/api.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import type { FileRowState } from '../../kit/layout/file-row.tsx'
import { importProblem } from '../import/import-checks.ts'

export const EDIT_PICTURES_MAX = 5

export interface EditPicture {
  key: number
  name: string
  preview: string
  state: FileRowState
  /** Why it could not be sent. */
  reason?: string
  uploadId?: string
}

/** The pictures that a change is to use. They upload as soon as they are there. */
export function useEditPictures() {
  const [pictures, setPictures] = useState<readonly EditPicture[]>([])
  const lastKey = useRef(0)
  const previews = useRef(new Map<number, string>())
  useEffect(() => {
    const held = previews.current
    return () => held.forEach((preview) => URL.revokeObjectURL(preview))
  }, [])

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
      const key = (lastKey.current += 1)
      const preview = URL.createObjectURL(file)
      previews.current.set(key, preview)
      const reason = importProblem(file)
      if (!reason) void upload(key, file)
      const state: FileRowState = reason ? { phase: 'failed' } : { phase: 'uploading', percent: 0 }
      return { key, name: file.name, preview, state, ...(reason && { reason }) }
    })
    setPictures([...pictures, ...added])
  }

  const remove = (key: number) => setPictures((held) => held.filter((one) => one.key !== key))

  return {
    pictures,
    add,
    remove,
    uploading: pictures.some(({ state }) => state.phase === 'uploading'),
    uploadIds: pictures.flatMap(({ uploadId }) => uploadId ?? []),
  }
}
