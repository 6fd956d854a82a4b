import { z } from 'zod'
import { sanitizeUrl } from '../../kit/media/sanitize-url.ts'

/** The data type under which a dragged Library tile is stored in the `DataTransfer`. */
export const CHAT_LIBRARY_DRAG_TYPE = 'application/x-plivan-library-tile'
const CHAT_LIBRARY_DRAG_NAME_MAX = 200

const TileSchema = z.object({ url: z.string(), name: z.string().catch('') })

/** The file that is attached when the tile is dropped on a message box. */
export interface DraggedTile {
  url: string
  name: string
}

export const writeTileDrag = (data: DataTransfer, { url, name }: DraggedTile) =>
  data.setData(CHAT_LIBRARY_DRAG_TYPE, JSON.stringify({ url, name }))

/** The dropped tile, or null if something else was dropped. */
export function readTileDrag(data: Pick<DataTransfer, 'getData'>): DraggedTile | null {
  const tile = TileSchema.safeParse(parsed(data.getData(CHAT_LIBRARY_DRAG_TYPE))).data
  const url = sanitizeUrl(tile?.url)
  return tile && url
    ? { url, name: tile.name.slice(0, CHAT_LIBRARY_DRAG_NAME_MAX).trimEnd() }
    : null
}

function parsed(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return null
  }
}
