import { join } from 'node:path'
import { MEDIA_ORIGIN } from '@plivan/contract/media-host.ts'
import type { Secrets } from '../store/secrets.ts'
import { isOrderedFile, orderedFile, undrawnFile } from './made/made-files.ts'
import { diskNameOf } from './made/short-names.ts'

export const FILES_ROOT = '/files/'
/** The prefix of the demo shop's files, which are shipped with the service. */
const SHOP = 'shop/'

interface Folders {
  /** The folder with the shop's media. */
  media: string
  /** The folder with uploads and generated files. */
  files: string
}

export type PublicFiles = ReturnType<typeof createPublicFiles>

/**
 * Creates public addresses for files, because ad accounts and websites have no session to read them
 * with. Each address contains a secret seal, so that it cannot be guessed.
 *
 * The host of these addresses does not exist. The application forwards such requests to this
 * service.
 */
export function createPublicFiles(secrets: Secrets, folders: Folders) {
  const sealOf = (name: string) => secrets.token(`file ${name}`)

  /** `name` is a path below the files folder, or "shop/" and a path below the media folder. */
  const addressOf = (name: string) =>
    `${MEDIA_ORIGIN}${FILES_ROOT}${sealOf(name)}/${name.split('/').map(encodeURIComponent).join('/')}`

  return {
    addressOf,
    shopAddressOf: (file: string) => addressOf(SHOP + file),

    /** Returns the name of the file at an address, or undefined if the seal is wrong. */
    nameAt(address: string) {
      const name = nameInAddress(address)
      return sealIn(address) === sealOf(name) ? name : undefined
    },

    pathOf,

    /** Returns the order of a file that must still be drawn, or undefined for all other addresses. */
    undrawnAt(address: string) {
      const name = nameInAddress(address)
      const file = name.slice(SHOP.length)
      if (!name.startsWith(SHOP) || !isOrderedFile(file)) return undefined
      return undrawnFile(file, folders)
    },
  }

  /** Returns the file's path on disk. */
  function pathOf(name: string): string {
    if (!name.startsWith(SHOP)) return join(folders.files, diskNameOf(name))
    const file = name.slice(SHOP.length)
    return isOrderedFile(file)
      ? orderedFile(file, { ...folders, pathOf })
      : join(folders.media, file)
  }
}

const partsOf = (address: string) => new URL(address).pathname.slice(FILES_ROOT.length).split('/')

const sealIn = (address: string) => partsOf(address)[0] ?? ''

/** Returns the file name in an address that this service has created, without checking the seal. */
export const nameInAddress = (address: string) => decoded(partsOf(address).slice(1).join('/'))

function decoded(text: string) {
  try {
    return decodeURIComponent(text)
  } catch {
    // The address contains an invalid "%" sequence.
    return ''
  }
}
