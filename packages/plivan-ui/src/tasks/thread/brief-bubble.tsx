import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { asksAboutFiles } from '../../work/questions/pending-question.ts'
import { ownProductNames, withoutSlugs } from '../../work/start/request-lines.ts'
import { AttachmentGallery } from '../compose/attachments/attachment-gallery.tsx'
import { QuotedVariant } from '../compose/attachments/quoted-variant.tsx'
import { initialMessage } from '../model/messages/message-kinds.ts'
import { MeBubble, MeMessage, MeWords } from '../parts/bubbles.tsx'
import { THREAD_COPY } from '../parts/thread-copy.ts'
import { descriptionAttachments, initialRequest, referenceCopies } from './brief-files.ts'

/** The last character of a title that was cut from a long first sentence. */
const CUT = '…'

/** The request that opened the chat, with its title and files. */
export function BriefBubble({ snapshot }: { snapshot: TicketSnapshot }) {
  const { ticket, requests, messages } = snapshot
  const { referenceAsset } = ticket
  const quoted = referenceAsset && !referenceAsset.recreate ? referenceAsset : null
  const request = initialRequest(requests)
  const files = descriptionAttachments(snapshot, quoted ? referenceCopies(ticket) : undefined)
  const gallery = files.length > 0 && (
    <AttachmentGallery
      items={files}
      answers={{ asking: asksAboutFiles(messages), ownProducts: ownProductNames(request?.text) }}
    />
  )
  if (quoted) {
    const text = initialMessage(messages)?.text?.trim() || request?.text.trim()
    return (
      <MeMessage>
        <MeBubble className="flex flex-col gap-2.5">
          <QuotedVariant
            quoted={{
              variantId: quoted.assetId,
              name: quoted.name,
              version: null,
              picture: quoted.posterUrl ?? (quoted.media === 'image' ? quoted.url : null),
              portrait: quoted.media === 'video',
            }}
          />
          {text && <MeWords>{text}</MeWords>}
          {gallery}
        </MeBubble>
      </MeMessage>
    )
  }
  const { title, body } = briefWords(ticket.title, withoutSlugs(request?.text ?? ''))
  return (
    <MeMessage>
      <MeBubble className="flex flex-col gap-2.5">
        <div>
          {title && (
            <b dir="auto" className="block font-semibold">
              {title}
            </b>
          )}
          {body ? <MeWords>{body}</MeWords> : !title && THREAD_COPY.untitled}
        </div>
        {gallery}
      </MeBubble>
    </MeMessage>
  )
}

/**
 * The title, and the request below it. Most titles repeat the first sentence of the request, which
 * is shown only once: as the title, or within the request if the title was cut.
 */
function briefWords(title: string, request: string) {
  const name = title.trim()
  const text = request.trim()
  if (!name || !text) return { title: name || null, body: text }
  if (name.endsWith(CUT) && text.startsWith(name.slice(0, -CUT.length).trim())) {
    return { title: null, body: text }
  }
  return { title: name, body: text.startsWith(name) ? text.slice(name.length).trim() : text }
}
