import { MeMessage } from '../../parts/bubbles.tsx'
import { MakeVersionButton, useOpenNotes } from '../notes/make-version-button.tsx'
import { NotesList } from '../notes/notes-list.tsx'
import { resultName } from '../panel/result-words.ts'
import { REVIEW_COPY } from '../review-copy.ts'

const COPY = REVIEW_COPY.notes

/** The notes on all results of a chat until they are sent. */
export function WaitingNotes({ chatId }: { chatId: string }) {
  const { open } = useOpenNotes(chatId)
  if (open.length === 0) return null
  return (
    <MeMessage className="w-90 max-w-full items-stretch">
      <section
        aria-label={COPY.title}
        className="flex flex-col gap-3 rounded-lg rounded-br-xs p-4 inset-ring inset-ring-line-2"
      >
        {open.map(({ ticket, variant, notes }) => (
          <div key={variant.id} className="flex flex-col gap-2">
            <span className="text-12 text-ink-3">{COPY.on(resultName(variant))}</span>
            <NotesList ticketId={ticket.id} variantId={variant.id} notes={notes} />
          </div>
        ))}
        <MakeVersionButton chatId={chatId} className="self-end" />
      </section>
    </MeMessage>
  )
}
