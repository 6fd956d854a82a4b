import { Button } from '../../../kit/buttons/button.tsx'
import { SideSection, ViewSide } from '../../../kit/layout/view-frame.tsx'
import { Badge } from '../../../kit/look/badge.tsx'
import { ShortcutHint } from '../../../kit/look/kbd.tsx'
import type { Tone } from '../../../kit/look/tones.ts'
import { Spinner } from '../../../kit/progress/spinner.tsx'
import { InlineError } from '../../../kit/text/inline-error.tsx'
import { ResultDetails } from '../details/result-details.tsx'
import { MakeVersionButton } from '../notes/make-version-button.tsx'
import { NotesList } from '../notes/notes-list.tsx'
import type { PanelCard } from '../panel/panel-model.ts'
import { REVIEW_COPY } from '../review-copy.ts'
import { useReview } from '../verdicts/review-desk.ts'
import { CategorySection } from './category-section.tsx'
import { EditorOffer } from './editor-offer.tsx'
import { LibraryActions } from './library-actions.tsx'
import { MusicSwitch } from './music-switch.tsx'
import type { Verdicts } from './use-verdicts.ts'

const COPY = REVIEW_COPY.full_view

interface FullSideProps {
  chatId: string
  card: PanelCard
  verdicts: Verdicts
  /** Closes the view for another one. */
  onLeave: () => void
}

/** What can be decided on a result, and what is known about it. */
export function FullSide({ chatId, card, verdicts, onLeave }: FullSideProps) {
  const { variant, ticket } = card
  const { notes, category } = verdicts
  const failure = useReview(chatId, (state) => state.failure)
  return (
    <ViewSide>
      <div className="flex flex-col items-start gap-3">
        <StateBadge card={card} />
        <VerdictButtons chatId={chatId} verdicts={verdicts} />
        {failure && <InlineError>{failure}</InlineError>}
      </div>
      <EditorOffer chatId={chatId} card={card} canApprove={verdicts.canApprove} />
      {notes.length > 0 && (
        <SideSection title={REVIEW_COPY.notes.title}>
          <NotesList ticketId={ticket.id} variantId={variant.id} notes={notes} />
        </SideSection>
      )}
      <CategorySection
        category={category}
        disabled={!verdicts.isPending || verdicts.isBusy}
        onChoose={verdicts.choose}
      />
      {!verdicts.isPending && <LibraryActions card={card} onLeave={onLeave} />}
      <MusicSwitch chatId={chatId} variant={variant} />
      <ResultDetails card={card} />
    </ViewSide>
  )
}

/** With notes, a new version is the next step, and an approval steps back. */
function VerdictButtons({ chatId, verdicts }: { chatId: string; verdicts: Verdicts }) {
  const { isPending, isBusy, first, canApprove, canAsk, canSkip, notes } = verdicts
  if (!isPending && !isBusy && !canAsk && !canSkip) return null
  const hasNotes = notes.length > 0
  const approve = (isPending || isBusy) && (
    <Button
      variant={hasNotes ? 'secondary' : 'primary'}
      size={hasNotes ? 'md' : 'lg'}
      disabled={!canApprove && !isBusy}
      aria-disabled={isBusy}
      title={first ?? undefined}
      onClick={verdicts.approve}
      className={hasNotes ? 'flex-1 px-3' : 'w-full'}
    >
      {isBusy && <Spinner size="sm" tone="current" />}
      {REVIEW_COPY.approve}
      <ShortcutHint label="A" />
    </Button>
  )
  return (
    <div className="flex w-full flex-col gap-2">
      {hasNotes ? <MakeVersionButton chatId={chatId} size="lg" className="w-full" /> : approve}
      <div className="flex gap-2">
        {hasNotes && approve}
        <Button disabled={!canAsk} onClick={verdicts.ask} className="flex-1 px-3">
          {COPY.change}
          <ShortcutHint label="C" />
        </Button>
        {canSkip && (
          <Button title={REVIEW_COPY.skip} onClick={verdicts.skip} className="px-3">
            {COPY.skip}
          </Button>
        )}
      </div>
      {first && !hasNotes && <p className="text-12 text-ink-3">{first}</p>}
    </div>
  )
}

function StateBadge({ card: { variant, waits } }: { card: PanelCard }) {
  const { status } = variant
  if (waits && status === 'pending') return <Badge tone="blue">{COPY.toReview}</Badge>
  const words = REVIEW_COPY.status[status === 'pending' ? 'rendering' : status]
  const tone: Partial<Record<typeof status, Tone>> = {
    approved: 'green',
    done: 'green',
    failed: 'red',
    rendering: 'blue',
  }
  return (
    <Badge tone={tone[status] ?? 'neutral'}>{words.charAt(0).toUpperCase() + words.slice(1)}</Badge>
  )
}
