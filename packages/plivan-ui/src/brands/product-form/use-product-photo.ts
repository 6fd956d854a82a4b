import type { Upload } from '@plivan/contract/records/upload.ts'
import { useEffect, useRef, useState } from 'react'
import { api } from '../../core/api/api.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { PRODUCTS_COPY } from '../products-copy.ts'

const COPY = PRODUCTS_COPY.photo
const PHOTO_MAX_BYTES = 200 * 1024 * 1024

export type ProductPhoto =
  | { status: 'none' }
  | { status: 'uploading'; name: string; progress: number; previewUrl: string }
  | { status: 'done'; upload: Upload; previewUrl: string }
  | { status: 'error'; message: string }

/** The photo of a product's dialog, which uploads as soon as it is picked. */
export function useProductPhoto(onUploaded?: () => void) {
  const [photo, setPhoto] = useState<ProductPhoto>({ status: 'none' })
  const newest = useRef(0)
  const preview = useRef<string>(undefined)
  /** The upload that was already saved to the Library, so that a retry does not copy it again. */
  const saved = useRef<{ uploadId: string; itemId: string }>(undefined)

  function release() {
    newest.current += 1
    if (preview.current) URL.revokeObjectURL(preview.current)
    preview.current = undefined
  }
  useEffect(() => release, [])

  const refuse = (message: string) => setPhoto({ status: 'error', message })

  async function pick(file: File) {
    release()
    if (!file.type.startsWith('image/')) return refuse(COPY.notAPicture)
    if (file.size > PHOTO_MAX_BYTES) return refuse(COPY.tooLarge)
    const own = newest.current
    const previewUrl = URL.createObjectURL(file)
    preview.current = previewUrl
    const show = (progress: number) => {
      if (own !== newest.current) return
      setPhoto({ status: 'uploading', name: file.name, progress, previewUrl })
    }
    show(0)
    try {
      const upload = await api.uploads.file(file, (percent) => show(Math.round(percent)))
      if (own !== newest.current) return
      setPhoto({ status: 'done', upload, previewUrl })
      onUploaded?.()
    } catch (error) {
      if (own !== newest.current) return
      release()
      refuse(COPY.uploadFailed(errorMessage(error)))
    }
  }

  /** Saves the photo to the Library and returns the item's id, by which the server finds it. */
  async function save(name: string) {
    if (photo.status !== 'done') return undefined
    const { id: uploadId } = photo.upload
    if (saved.current?.uploadId !== uploadId) {
      const item = await api.uploads.library(uploadId, { name })
      saved.current = { uploadId, itemId: item.id }
    }
    return saved.current.itemId
  }

  /** Leaves the preview's URL to the page, which keeps showing it. */
  function handOver() {
    preview.current = undefined
  }

  return { photo, pick, save, handOver }
}
