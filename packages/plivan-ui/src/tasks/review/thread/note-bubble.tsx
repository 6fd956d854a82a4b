import type { Variant, VariantFeedback } from '@plivan/contract/records/variant.ts'
import { Icon } from '../../../kit/look/icon.tsx'
import { formatDateTime } from '../../../lib/format-time.ts'
import { QuotedVariant } from '../../compose/attachments/quoted-variant.tsx'
import { MeBubble, MeMessage } from '../../parts/bubbles.tsx'
import { shownVersion, type VersionShift } from '../edits/edit-rounds.ts'
import { quotedResult } from '../edits/quoted-results.ts'
import { notesMessage } from '../notes/picture-notes.ts'
import { PinBadge } from '../notes/pin.tsx'
import { REVIEW_COPY } from '../review-copy.ts'

interface NoteBubbleProps {
  variant: Variant
  round: VariantFeedback
  /** How the version numbers of the result continue those of an earlier round. */
  shift: VersionShift | null
  /** How many results the note sent back. */
  count: number
}

/** A note with which the operator sent results back, with its numbered pins. */
export function NoteBubble({ variant, round, shift, count }: NoteBubbleProps) {
  const { message, at, version, step } = round
  const shown = shownVersion({ version, step }, shift)
  const pins = (round.pins ?? []).map(({ text }) => text ?? '')
  const isDone = variant.step !== step || (variant.version > version && variant.url !== null)
  return (
    <MeMessage title={formatDateTime(at)}>
      <MeBubble className="flex flex-col gap-2">
        {count === 1 && <QuotedVariant quoted={quotedResult(variant, version, at, shown)} />}
        {wordsWithoutPins(message, pins)}
        {pins.map((text, place) => (
          <span key={place} className="flex items-start gap-2">
            <PinBadge n={place + 1} className="mt-0.5 size-[18px]" />
            <span className="min-w-0 wrap-anywhere">{text}</span>
          </span>
        ))}
        {isDone && <DoneIn version={shown + 1} />}
      </MeBubble>
    </MeMessage>
  )
}

const DoneIn = ({ version }: { version: number }) => (
  <span className="flex items-center gap-1 text-12 text-ink-3">
    <Icon name="check" size={12} />
    {REVIEW_COPY.notes.doneIn(version)}
  </span>
)

/** Removes the numbered notes at the end of the message, which are shown next to their pins. */
function wordsWithoutPins(message: string, pins: readonly string[]) {
  const listed = notesMessage(pins.map((text) => ({ text })))
  const words = message.trim()
  return listed && words.endsWith(listed) ? words.slice(0, -listed.length).trim() : words
}
