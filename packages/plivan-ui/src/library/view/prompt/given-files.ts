import type { MessageAttachment } from '@plivan/contract/records/message.ts'
import type { Ticket, TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import type { UploadKind, UploadRole } from '@plivan/contract/records/upload.ts'
import { isStateObject } from '../../../core/slots/state-object.ts'
import { sanitizeUrl } from '../../../kit/media/sanitize-url.ts'
import { orderedMessages } from '../../../work/questions/pending-question.ts'
import type { StartFile } from '../../../work/start/chat-arrival.ts'
import { ownProductNames } from '../../../work/start/request-lines.ts'

/** The purpose for which a file was attached. */
export type PromptFileRole =
  | 'followed_picture'
  | 'followed_video'
  | 'still'
  | 'product'
  | 'logo'
  | 'person'
  | 'other'
  | 'video'
  | 'picture'
  | 'link'
  | 'file'

/** A file that the operator attached to the request for a result. */
export interface PromptFile {
  id: string
  name: string
  kind: UploadKind
  /** Null if the URL is not safe to open. */
  url: string | null
  poster: string | null
  what: PromptFileRole
  /** The operator's own description of the file. */
  said: string | null
  /** The key of the stored file; a web page has a link instead. */
  storeKey: string | null
  link: string | null
  role: UploadRole | null
  /** Whether the file shows the product that the chat is about. */
  slot: boolean
}

/** The storage keys of the ad that the chat follows: its file and its still image. */
interface FollowedKeys {
  file: string | null
  still: string | null
}

/** All files that the operator has attached, from the first round to the given one. */
export function filesOf(
  { ticket, messages }: Pick<TicketSnapshot, 'ticket' | 'messages'>,
  round: number,
  request: string,
): PromptFile[] {
  const followed = followedKeys(ticket.params)
  const products = ownProductNames(request)
  const attachments = orderedMessages(messages)
    .filter(({ role, revision }) => role === 'user' && revision <= round)
    .flatMap((message) => message.attachments)
  const still = attachments.find(({ key }) => key !== null && key === followed.still)
  const files = new Map<string, PromptFile>()
  for (const attachment of attachments) {
    const { key, url, name, kind, downloadUrl, role = null, roleText } = attachment
    const id = key || url || name
    if (files.has(id)) continue
    const isFollowedVideo = kind === 'video' && key !== null && key === followed.file
    files.set(id, {
      id,
      name,
      kind,
      url: sanitizeUrl(downloadUrl) ?? sanitizeUrl(url),
      poster: (isFollowedVideo && sanitizeUrl(still?.downloadUrl)) || null,
      what: whatOf(attachment, followed),
      said: (role === 'other' && roleText?.trim()) || null,
      storeKey: key,
      link: key === null ? sanitizeUrl(url) : null,
      role,
      slot: role === 'product' && products.has(name),
    })
  }
  return [...files.values()]
}

export function whatOf(
  { key, kind, role }: Pick<MessageAttachment, 'key' | 'kind' | 'role'>,
  followed: FollowedKeys,
): PromptFileRole {
  if (key !== null && key === followed.file) {
    return kind === 'image' ? 'followed_picture' : 'followed_video'
  }
  if (key !== null && key === followed.still) return 'still'
  if (role === 'reference' && kind === 'image') return 'followed_picture'
  if (role === 'reference' && (kind === 'video' || kind === 'url')) return 'followed_video'
  if (role && role !== 'reference') return role
  return WHAT_BY_KIND[kind]
}

const WHAT_BY_KIND: Record<UploadKind, PromptFileRole> = {
  video: 'video',
  image: 'picture',
  url: 'link',
  text: 'file',
  file: 'file',
}

function followedKeys(params: Ticket['params']): FollowedKeys {
  for (const entry of [params.reference_asset, params.example_ad]) {
    if (!isStateObject(entry)) continue
    const file = textOrNull(entry.attachment_key)
    const still = textOrNull(entry.poster_key)
    if (file !== null || still !== null) return { file, still }
  }
  return { file: null, still: null }
}

const textOrNull = (value: unknown) => (typeof value === 'string' ? value : null)

/**
 * The files to attach to a new chat that repeats the request. `ticketId` is the chat that holds
 * them.
 */
export const promptStartFiles = (files: readonly PromptFile[], ticketId: string): StartFile[] =>
  files
    .filter(({ what, storeKey, link }) => what !== 'still' && (storeKey ?? link) !== null)
    .map(({ what, storeKey, link, name, role, slot }) => ({
      ticketId,
      key: storeKey,
      url: link,
      name,
      role: role ?? (what.startsWith('followed_') ? 'reference' : null),
      ...(slot && { slot: true }),
    }))
