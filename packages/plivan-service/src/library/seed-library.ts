import { demoId } from '../accounts/demo-accounts.ts'
import { mimeOf } from '../media/mimes.ts'
import type { Service } from '../module.ts'
import type { Change } from '../store/store.ts'
import type { Stored } from '../store/tables.ts'
import { itemFromUpload } from './item-from-upload.ts'
import { itemsOf, type StoredItem } from './stored-item.ts'
import { filmWithWords } from './text-versions/film-with-words.ts'
import { failed, finished, newTextVersion } from './text-versions/text-version.ts'

const MINUTE_MS = 60_000
const HOUR = 60
const DAY = 24 * HOUR

const OWNERS = ['paying@mail.example', 'company@fernandember.example']

interface SeedUpload {
  /** The path below the media folder. */
  file: string
  name: string
  minutesAgo: number
  /** Whether the file is an ad that was made elsewhere. */
  isAd?: boolean
}

const KETTLE = 'videos/stone-teapot-kettle-on-clean.mp4'
const LAMP = 'videos/dusk-lamp-clocks-on-clean.mp4'

const UPLOADS: SeedUpload[] = [
  { file: KETTLE, name: 'Kettle, straight from the camera', minutesAgo: 13.6 * DAY },
  { file: 'products/hearth-candle.webp', name: 'Candle on white', minutesAgo: 30.2 * DAY },
  { file: 'brand/sticker-hand-poured.png', name: 'Poured by hand', minutesAgo: 51.5 * DAY },
  {
    file: 'videos/new-season-quiet-things.mp4',
    name: 'New season, the whole shop',
    minutesAgo: 31.4 * DAY,
    isAd: true,
  },
  {
    file: 'pictures/dusk-letters.webp',
    name: 'Dusk, the poster in our window',
    minutesAgo: 18.3 * DAY,
    isAd: true,
  },
]

interface SeedText {
  /** The film that the words were added to. */
  file: string
  name: string
  minutesAgo: number
  state: 'ready' | 'rendering' | { error: string }
}

const TEXTS: SeedText[] = [
  { file: LAMP, name: 'Your lamp clocks on', minutesAgo: 4, state: 'rendering' },
  {
    file: KETTLE,
    name: 'Phone away, with the price',
    minutesAgo: 5 * HOUR,
    state: { error: 'A picture in it could not be loaded.' },
  },
  { file: LAMP, name: 'Stay up a little', minutesAgo: 9.2 * DAY, state: 'ready' },
  { file: KETTLE, name: 'Someone’s coming over', minutesAgo: 13.1 * DAY, state: 'ready' },
]

/** Adds the rows that do not come from a chat: uploads, and videos with added text. */
export function seedLibrary({ store, media }: Service, change: Change) {
  const timeOf = (minutesAgo: number) =>
    new Date(Date.parse(change.at) - minutesAgo * MINUTE_MS).toISOString()

  function uploaded(owner: string, { file, name, minutesAgo, isAd = false }: SeedUpload) {
    const entry = media.catalogue.find((candidate) => candidate.file === file)
    if (!entry) throw new Error(`The demo shop has no ${file}`)
    const { product, poster, bytes: size, seconds, ratio: aspect, width, height } = entry
    const photo = media.catalogue.find(({ kind, ...other }) => {
      return kind === 'product' && other.product === product
    })
    const still = seconds && (poster ?? photo?.file)
    const id = change.newId('asset')
    const sent = {
      id,
      organizationId: demoId('organization', owner),
      file: { name: file, mime: mimeOf(file), size },
      url: media.addressOf(file),
    }
    const filed = { name, creative: isAd, ...(product && { product }) }
    const item: StoredItem = {
      ...itemFromUpload(sent, filed, demoId('account', owner)),
      id,
      posterUrl: still ? media.addressOf(still) : null,
      aspect,
      width,
      height,
      durationMs: seconds && Math.round(1000 * seconds),
    }
    return change.put('libraryItems', item, timeOf(minutesAgo))
  }

  function addText(rows: Stored<'libraryItems'>[], { file, name, minutesAgo, state }: SeedText) {
    const source = rows.find(({ url }) => url === media.addressOf(file))
    const worded = source && filmWithWords(media, source.url)
    if (!worded) throw new Error(`The first records have no video of ${file}`)
    const at = timeOf(minutesAgo)
    const save = { id: change.newId('asset'), createdBy: source.createdBy ?? null }
    const item = newTextVersion(source, { name, ...worded.text }, save)
    if (state === 'rendering') change.put('libraryItems', item, at)
    else if (state === 'ready') change.put('libraryItems', finished(item, worded.film, at), at)
    else change.put('libraryItems', failed(item, state.error), at)
  }

  for (const owner of OWNERS) {
    const uploads = UPLOADS.map((upload) => uploaded(owner, upload))
    const rows = [...uploads, ...itemsOf(store, demoId('organization', owner))]
    for (const text of TEXTS) addText(rows, text)
  }
}
