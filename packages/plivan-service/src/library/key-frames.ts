import type { Variant } from '@plivan/contract/records/variant.ts'
import { runId } from '../tickets/life/renders.ts'
import type { Creative } from '../tickets/shop.ts'
import type { TicketFile } from '../tickets/ticket-file.ts'
import { itemIdOf, type StoredItem } from './stored-item.ts'

interface Drawn {
  file: TicketFile
  /** The chat of a job, or the ticket itself. */
  chat: TicketFile
  result: Variant
  product: string | null
  /** What the video is made of. Its key frames are as large as the video. */
  material: Pick<Creative, 'ratio' | 'width' | 'height'>
}

/** The row of a video's key frames, or undefined until they are drawn. */
export function keyFramesOf(
  { file, chat, result, product, material }: Drawn,
  held: StoredItem | undefined,
): StoredItem | undefined {
  const { id, url, name, version, concept, status, keyframes } = result
  if (!url || status === 'rendering') return undefined
  const frames = keyframes?.map((frame) => ({ index: frame.index, url: frame.url }))
  return {
    id: itemIdOf(result),
    organizationId: file.organizationId,
    chatId: chat.remoteId,
    ticketId: file.remoteId,
    ticketTitle: held?.ticketTitle ?? chat.title,
    runId: runId(file),
    variantId: id,
    runName: name,
    givenName: held?.givenName ?? null,
    product: product ?? '',
    projectId: file.projectId ?? null,
    type: 'image',
    media: 'image',
    assetKey: 'scene',
    version,
    versions: [],
    url,
    posterUrl: null,
    concept,
    verdict: status,
    ...(frames && { aspect: material.ratio, width: material.width, height: material.height }),
    source: 'run',
    kind: 'key_frames',
    frames: frames ?? [{ index: 1, url }],
    createdBy: file.createdByUserId ?? null,
  }
}
