import type { Sticker } from '@plivan/contract/records/account.ts'
import { useEffect } from 'react'
import { create } from 'zustand'
import { api } from '../../core/api/api.ts'
import { isPlivanApiError } from '../../core/errors/api-error.ts'
import { createStoreRead, type ReadState, UNREAD } from '../../core/reads/store-read.ts'
import { onSignOut } from '../../core/sign-out.ts'
import { pictureNameOf, preparePicture, STICKERS_COPY } from './sticker-pictures.ts'

interface StickersState extends ReadState {
  /** The logo is first. */
  stickers: readonly Sticker[]
}

/** The account's own pictures for its videos: the logo and the uploaded pictures. */
export const useStickersStore = create<StickersState>(() => ({ ...UNREAD, stickers: [] }))

const { load, refresh, change } = createStoreRead(useStickersStore, async () => {
  try {
    const { stickers } = await api.stickers.list()
    return { stickers }
  } catch (error) {
    // Older servers do not store stickers.
    if (isPlivanApiError(error) && error.code === 'NOT_FOUND') return { stickers: [] }
    throw error
  }
})

/** Incremented by each sign-out, because work that began earlier belongs to another account. */
let generation = 0
onSignOut(() => {
  generation += 1
})

export function useStickers() {
  const { status, stickers, error } = useStickersStore()
  // Another member may have changed the stickers.
  useEffect(() => void refresh(), [])
  return { status, stickers, error, reload: () => load({ force: true }) }
}

/** Throws a `PictureProblem` before anything is sent, or the server's refusal. */
export async function addSticker(file: File) {
  const begun = generation
  const { id: uploadId } = await api.uploads.file(await preparePicture(file))
  const name = pictureNameOf(file, STICKERS_COPY.stickerName)
  const added = await api.stickers.add({ uploadId, name })
  if (begun === generation) {
    change(({ stickers }) => ({
      stickers: [
        ...stickers.filter(isLogo),
        added,
        ...stickers.filter((other) => !isLogo(other) && other.id !== added.id),
      ],
    }))
  }
  return added
}

export async function setLogo(file: File) {
  const begun = generation
  const { id: uploadId } = await api.uploads.file(await preparePicture(file))
  const logo = await api.accountLogo.set({ uploadId })
  if (begun === generation)
    change(({ stickers }) => ({ stickers: [logo, ...withoutLogo(stickers)] }))
  return logo
}

export async function removeLogo() {
  const begun = generation
  await api.accountLogo.remove()
  if (begun === generation) change(({ stickers }) => ({ stickers: withoutLogo(stickers) }))
}

const isLogo = ({ from }: Sticker) => from === 'logo'

const withoutLogo = (stickers: readonly Sticker[]) => stickers.filter((one) => !isLogo(one))
