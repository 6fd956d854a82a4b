import type { Stored } from '../store/tables.ts'

interface ResultFile {
  variantId: string
  /** The `remoteId` of the chat or job. */
  ticket?: string | undefined
  media?: 'image' | 'video' | undefined
  url?: string | undefined
  version?: number | undefined
}

/** Finds the row of a chat's result by its file, or else by its version. */
export function findResult(
  items: Stored<'libraryItems'>[],
  { variantId, ticket, media, url, version }: ResultFile,
) {
  const rows = items.filter(
    (item) =>
      item.variantId === variantId &&
      item.verdict !== 'rendering' &&
      (!media || item.media === media) &&
      (!ticket || item.ticketId === ticket || item.chatId === ticket),
  )
  const ofFile = rows.find((row) => row.url === url)
  if (ofFile || (url && !version)) return ofFile
  return version ? rows.find((row) => row.version === version) : rows[0]
}
