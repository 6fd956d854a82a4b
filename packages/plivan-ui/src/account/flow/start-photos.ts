import { type Upload, UploadSchema } from '@plivan/contract/records/upload.ts'
import { z } from 'zod'
import { AUTH_COPY } from '../auth-copy.ts'
import type { OnboardingRecord } from '../gate/onboarding-record.ts'

/** The record holds only ids. Names and pictures are kept in the session storage. */
const PHOTOS_STORAGE_KEY = 'marketing-plivan:start-photos'

export function keepPhotos(photos: readonly Upload[]) {
  try {
    sessionStorage.setItem(PHOTOS_STORAGE_KEY, JSON.stringify(photos))
  } catch {
    // Only the previews are lost. The server has the photos.
  }
}

function keptPhotos() {
  try {
    const kept = z
      .array(z.unknown())
      .parse(JSON.parse(sessionStorage.getItem(PHOTOS_STORAGE_KEY) ?? ''))
    return kept.flatMap((entry) => UploadSchema.safeParse(entry).data ?? [])
  } catch {
    return []
  }
}

/** The photos in a stored record. Those whose details are lost get a numbered name. */
export function photosOfRecord({ photos }: OnboardingRecord): Upload[] {
  const kept = keptPhotos()
  return photos.map((id, at) => kept.find((photo) => photo.id === id) ?? unnamedPhoto(id, at + 1))
}

const unnamedPhoto = (id: string, place: number): Upload => ({
  id,
  ticketId: null,
  name: AUTH_COPY.link.photoName(place),
  kind: 'image',
  mime: null,
  size: null,
  url: null,
  readState: 'unread',
  readError: null,
  createdAt: new Date(0).toISOString(),
})
