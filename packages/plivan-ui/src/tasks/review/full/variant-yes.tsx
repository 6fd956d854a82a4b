import { Button } from '../../../kit/buttons/button.tsx'
import { SideSection } from '../../../kit/layout/view-frame.tsx'
import { Badge } from '../../../kit/look/badge.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { ShortcutHint } from '../../../kit/look/kbd.tsx'
import type { Tone } from '../../../kit/look/tones.ts'
import { Spinner } from '../../../kit/progress/spinner.tsx'
import { InlineError } from '../../../kit/text/inline-error.tsx'
import { cn } from '../../../lib/cn.ts'
import { MakeVersionButton } from '../notes/make-version-button.tsx'
import { NotesList } from '../notes/notes-list.tsx'
import type { PanelCard } from '../panel/panel-model.ts'
import { REVIEW_COPY } from '../review-copy.ts'
import { useReview } from '../verdicts/review-desk.ts'
import { CategorySection } from './category-section.tsx'
import type { Verdicts } from './use-verdicts.ts'

const COPY = REVIEW_COPY.full_view

interface VariantYesProps {
  chatId: string
  card: PanelCard
  verdicts: Verdicts
  /** Whether to show the state of the result, because nothing else does. */
  hasState: boolean
  onAsk: () => void
}

/** The decisions available for a result. */
export function VariantYes({ chatId, card, verdicts, hasState, onAsk }: VariantYesProps) {
  const { variant, ticket } = card
  const { isPending, isBusy, isChangeable, canSkip, category, notes, notesFrom } = verdicts
  const failure = useReview(chatId, (state) => state.failure)
  const isOpen = isPending || isBusy || isChangeable || canSkip
  return (
    <>
      {hasState && <VariantState variant={variant} />}
      {(isOpen || failure) && (
        <div className="flex flex-col gap-3">
          {isOpen && <VerdictButtons chatId={chatId} verdicts={verdicts} onAsk={onAsk} />}
          {failure && <InlineError>{failure}</InlineError>}
        </div>
      )}
      {notes.length > 0 && (
        <SideSection title={REVIEW_COPY.notes.title}>
          <NotesList ticketId={ticket.id} variantId={variant.id} notes={notes} from={notesFrom} />
        </SideSection>
      )}
      <CategorySection
        category={category}
        disabled={!isPending || isBusy}
        onChoose={verdicts.choose}
      />
    </>
  )
}

type VerdictButtonsProps = Pick<VariantYesProps, 'chatId' | 'verdicts' | 'onAsk'>

/** If there are notes, the main button makes a new version, and approving becomes secondary. */
function VerdictButtons({ chatId, verdicts, onAsk }: VerdictButtonsProps) {
  const { isPending, isBusy, isEdited, first, canApprove, canAsk, canSkip, notes, takesPins } =
    verdicts
  const hasNotes = notes.length > 0
  const approve = (isPending || isBusy) && (
    <Button
      variant={hasNotes ? 'secondary' : 'primary'}
      size={hasNotes ? 'md' : 'lg'}
      disabled={!canApprove && !isBusy}
      aria-disabled={isBusy}
      title={first ?? undefined}
      onClick={verdicts.approve}
      className={cn(hasNotes ? 'flex-1 px-3' : 'w-full', first && 'disabled:pointer-events-auto')}
    >
      {isBusy && <Spinner size="sm" tone="current" />}
      {REVIEW_COPY.approve}
      <ShortcutHint label="A" />
    </Button>
  )
  return (
    <div className="flex w-full flex-col gap-2">
      {hasNotes ? (
        <MakeVersionButton
          chatId={chatId}
          size="lg"
          // The new version would not include the note that is still being written.
          disabled={verdicts.isWriting}
          className="w-full"
        />
      ) : (
        approve
      )}
      <div className="flex flex-wrap gap-2">
        {hasNotes && approve}
        {isEdited ? (
          <Button onClick={verdicts.stopEditing} className="flex-1 px-3">
            {COPY.stopEditing}
          </Button>
        ) : (
          <Button disabled={!canAsk} onClick={onAsk} className="flex-1 px-3">
            {COPY.change}
            <ShortcutHint label="C" />
          </Button>
        )}
        {canSkip && (
          <Button onClick={verdicts.skip} className="px-3">
            {REVIEW_COPY.skip}
          </Button>
        )}
      </div>
      {first && !hasNotes && <p className="text-12 text-ink-3">{first}</p>}
      {takesPins && !hasNotes && !isEdited && (
        <p className="text-12 text-ink-3">{REVIEW_COPY.notes.click}</p>
      )}
    </div>
  )
}

const TONES: Partial<Record<PanelCard['variant']['status'], Tone>> = {
  approved: 'green',
  done: 'green',
  failed: 'red',
  rendering: 'blue',
}

function VariantState({ variant: { status } }: Pick<PanelCard, 'variant'>) {
  if (status === 'pending') return null
  const words = REVIEW_COPY.status[status]
  return (
    <Badge tone={TONES[status] ?? 'neutral'} className="self-start">
      {TONES[status] === 'green' && <Icon name="check" />}
      {words.charAt(0).toUpperCase() + words.slice(1)}
    </Badge>
  )
}
