import {
  CLIP_NOT_READY,
  type PublishRefusal,
  PublishRefusalSchema,
} from '@plivan/contract/records/meta-refusal.ts'
import type { PublishAd } from '@plivan/contract/records/meta-write.ts'
import { type ActionResult, refusalOf } from '../../../core/actions/action-result.ts'
import { api } from '../../../core/api/api.ts'
import { isPlivanApiError, refusalDetails } from '../../../core/errors/api-error.ts'
import { onSignOut } from '../../../core/sign-out.ts'
import { textWithLink } from '../../rows/publish-words.ts'
import type { PendingEntry, StoredCreative } from '../../state/campaigns-state.ts'
import { refuseWithCode } from '../../state/refusals.ts'
import { isSameFile, loadMedia } from '../list/creative-media.ts'
import { PUBLISH_COPY } from '../publish-copy.ts'
import { httpsLink } from './https-link.ts'

const COPY = PUBLISH_COPY.refused

type File = Awaited<ReturnType<typeof loadMedia>>

/** Videos that Meta kept although it refused their ads, with the files that were sent. */
const keptVideos = new Map<string, { videoId: string; file: File }>()
onSignOut(() => keptVideos.clear())

/**
 * By row id: the files of ads that wait for an approval. An approval is valid only for the exact
 * URL that was sent.
 */
const heldFiles = new Map<string, File>()
onSignOut(() => heldFiles.clear())

export interface MadeAd {
  /** Undefined in a trial, in which Meta only checks the ad. */
  adId?: string | undefined
  creativeId: string | null
  /** The picture of the published file. */
  picture?: string | null | undefined
  isTrial: boolean
}

/** Creates a paused ad from a row, or returns why that failed. Never rejects. */
export async function publishOne(
  row: PendingEntry,
  creative: StoredCreative | undefined,
): Promise<ActionResult<MadeAd>> {
  const found = creative && (await loadMedia(creative).catch(() => undefined))
  const held = heldFiles.get(row.id)
  heldFiles.delete(row.id)
  const file = held && found && isSameFile(held, found) ? held : found
  const source = file && sourceOf(file)
  if (!source) return refuseWithCode('NOT_A_LIBRARY_RENDER', COPY.noFile)
  const link = httpsLink(row.link)
  if (!link) return refuseWithCode('NO_LINK', COPY.noLink)

  const kept = keptVideos.get(row.creativeId)
  const videoId = kept && isSameFile(kept.file, file) ? kept.videoId : undefined
  if (!videoId) keptVideos.delete(row.creativeId)
  try {
    const made = await api.meta.publishAd(requestOf(row, { source, link, videoId }))
    keptVideos.delete(row.creativeId)
    if (!made.ok) return refuseWithCode('UNKNOWN', COPY.notMade)
    const adId = made.dryRun ? undefined : (made.adId ?? undefined)
    return {
      ok: true,
      adId,
      creativeId: made.creativeId ?? null,
      picture: file.src,
      isTrial: made.dryRun,
    }
  } catch (error) {
    const refusal = refusalDetails(PublishRefusalSchema, error)
    if (refusal) keepVideo(row.creativeId, file, refusal)
    const result = refusalOf(error)
    if (result.why === 'held') heldFiles.set(row.id, file)
    if (result.why === 'refused' && isPlivanApiError(error) && error.code === 'INTERNAL') {
      // The server failed midway, so the ad may already exist.
      return { ...result, why: 'unknown' }
    }
    const isStillRead = refusal?.retryable === true && CLIP_NOT_READY.includes(refusal.cause ?? '')
    return isStillRead && result.why === 'refused' ? { ...result, message: COPY.stillRead } : result
  }
}

type Source = Pick<PublishAd, 'media' | 'url' | 'posterUrl'>

/** Meta fetches the file by its URL, which has to use HTTPS. */
function sourceOf(media: File): Source | undefined {
  const isSecure = (url: string | null | undefined) => url?.startsWith('https://') && url
  const url = isSecure(media.url) || (media.kind === 'image' && isSecure(media.src))
  if (!url) return undefined
  const posterUrl = isSecure(media.posterUrl)
  return { media: media.kind, url, ...(posterUrl && { posterUrl }) }
}

interface Sent {
  source: Source
  link: string
  videoId: string | undefined
}

function requestOf(row: PendingEntry, { source, link, videoId }: Sent): PublishAd {
  const { adsetId, name, headline, text, description = '', pageId = '', creativeId } = row
  const words = { headline, text: textWithLink(text, link), description, pageId }
  const said = Object.entries(words).flatMap(([field, word]) =>
    word.trim() ? [[field, word.trim()]] : [],
  )
  return {
    adsetId,
    name,
    ...source,
    link,
    ...Object.fromEntries(said),
    ...(videoId && { videoId }),
    ...(isLibraryId(creativeId) && { assetId: creativeId }),
  }
}

/** Only ids of Library items are sent. They tell the server which render became the ad. */
const isLibraryId = (id: string) => /(-MASSET|_masset)$/.test(id)

function keepVideo(creativeId: string, file: File, refusal: PublishRefusal) {
  const { videoId, retryable, metaCode } = refusal
  const isReusable =
    retryable === true || typeof metaCode === 'number' || Boolean(refusal.creativeId)
  if (videoId && isReusable) keptVideos.set(creativeId, { videoId, file })
  else if (videoId || refusal.field === 'video_id') keptVideos.delete(creativeId)
}
