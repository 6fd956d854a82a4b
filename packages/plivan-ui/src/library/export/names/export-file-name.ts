import type { LibraryFrame, LibraryItem } from '@plivan/contract/records/library.ts'
import { libraryExportDate, exportNameSays, exportNameSaysDay } from './export-day.ts'
import type { ExportProduct } from './export-product.ts'
import { libraryExtension } from './library-extension.ts'
import { libraryExportBytes, libraryExportSegment } from './safe-segment.ts'

const LIBRARY_EXPORT_SEPARATOR = ', '
/** The maximum length of the item's name within a file name, in characters. */
const LIBRARY_EXPORT_NAME_MAX = 120
/** File systems allow 255 bytes; the rest is reserved for the number of a copy. */
const LIBRARY_EXPORT_FILE_BYTES = 200
const LIBRARY_MEDIA_NAME_PART_MAX = 40
const LIBRARY_EXPORT_PART_BYTES = 60
/** The minimum number of bytes reserved for the item's name, however long the other parts are. */
const NAME_BYTES_LEAST = 32
const UNNAMED = 'creative'

/**
 * Builds a name such as "Quiet hours, Dinner tapers, Nov 5.mp4". Leaves out parts that the item's
 * name already contains.
 */
export function libraryExportFileName(
  item: LibraryItem,
  product: ExportProduct | null,
  timeZone?: string,
  frame?: LibraryFrame,
) {
  const name =
    libraryExportSegment(item.name, LIBRARY_EXPORT_NAME_MAX, LIBRARY_EXPORT_FILE_BYTES) || UNNAMED
  const said = [item.theme, product?.name]
    .map((text) =>
      libraryExportSegment(text ?? '', LIBRARY_MEDIA_NAME_PART_MAX, LIBRARY_EXPORT_PART_BYTES),
    )
    .filter((part) => part !== '' && !exportNameSays(name, part))
  const day = exportNameSaysDay(name, item.createdAt, timeZone)
    ? ''
    : libraryExportDate(item.createdAt, timeZone)
  const parts = [...said, day].filter(Boolean).map((part) => LIBRARY_EXPORT_SEPARATOR + part)
  const tail = [
    frame ? ` key frame ${frame.index}` : '',
    ...parts,
    libraryExtension(frame ? { media: 'image', url: frame.url } : item),
  ].join('')
  const room = Math.max(LIBRARY_EXPORT_FILE_BYTES - libraryExportBytes(tail), NAME_BYTES_LEAST)
  return (libraryExportSegment(name, LIBRARY_EXPORT_NAME_MAX, room) || UNNAMED) + tail
}
