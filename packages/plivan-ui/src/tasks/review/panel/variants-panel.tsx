import { useMemo, useState } from 'react'
import { useLightbox } from '../../../kit/media/lightbox.ts'
import { MediaLightbox } from '../../../kit/media/media-lightbox.tsx'
import { groupBy } from '../../../lib/group-by.ts'
import { KEYFRAME_STEP } from '../../../work/constants.ts'
import type { Render } from '../../model/results/variant-renders.ts'
import { EarlierStrip } from '../details/earlier-strip.tsx'
import { shownVersion, type VersionShift } from '../edits/edit-rounds.ts'
import { VariantFullScreen } from '../full/variant-full-screen.tsx'
import { REVIEW_COPY as COPY } from '../review-copy.ts'
import { useGateReport } from './gate-report.ts'
import { MakingRow } from './making-row.tsx'
import { ApproveAllButton, Group, Refusal } from './panel-group.tsx'
import { type PanelCard, panelModel, type ReviewSource, wasNotMade } from './panel-model.ts'
import { ReadyCard } from './ready-card.tsx'
import { ReviewRow } from './review-row.tsx'
import { ReviewTile } from './review-tile.tsx'
import { rowShape } from './row-shape.ts'
import { rowHeight } from './tile-size.ts'

interface VariantsPanelProps {
  /** The chat that shows the results, even if its jobs have made them. */
  chatId: string
  sources: readonly ReviewSource[]
  /** Whether decisions are disabled, as in an archived chat or an earlier round. */
  disabled?: boolean
  /** Whether the chat accepts changes to finished results. */
  canChange?: boolean
  shift?: VersionShift | null
  /**
   * Whether the panel holds the newest results that the run waits for, so that seeing them is
   * reported.
   */
  reportsGate?: boolean
  /** Scrolls to the newer version of a result, which is in another message. */
  onBelow?: (variantId: string, from: Element) => void
}

const NOTHING: readonly PanelCard[] = []

/** The groups of results that need no more decisions, in display order. */
const ENDS = ['done', 'replaced', 'out'] as const

/**
 * The results of a run: large tiles while they wait for a verdict, rows while they are being made,
 * and cards afterwards.
 */
export function VariantsPanel({
  chatId,
  sources,
  disabled = false,
  canChange = false,
  shift = null,
  reportsGate = true,
  onBelow,
}: VariantsPanelProps) {
  const { cards, orphans } = useMemo(() => panelModel(sources), [sources])
  const [fullId, setFullId] = useState<string | null>(null)
  const lightbox = useLightbox()
  const inGroup = (group: PanelCard['group']) => cards.filter((card) => card.group === group)
  const [review, making] = [inGroup('review'), inGroup('generating')]
  const ends = ENDS.flatMap((end) => {
    const ended = inGroup('done').filter((card) => endOf(card) === end)
    return ended.length > 0 ? { end, ended } : []
  })
  const shape = rowShape(review.map(({ variant }) => variant))
  const height = rowHeight(review)
  const versionOf = ({ variant }: PanelCard) => shownVersion(variant, shift)
  useGateReport(chatId, reportsGate && !disabled ? review : NOTHING)
  const shared = { chatId, onFull: setFullId, onOpen: lightbox.open }
  // Changes when results move, so that a press does not hit a result that has just taken the place
  // of another.
  const places = [review.length, making.length, ...ends.map(({ ended }) => ended.length)].join()

  return (
    <div data-slot="variants-panel" className="flex min-w-0 flex-col gap-5">
      {review.length > 0 && (
        <Group
          title={COPY.groups.review}
          count={review.length}
          action={!disabled && <ApproveAllButton chatId={chatId} cards={review} />}
        >
          <ReviewRow label={COPY.groups.review} shape={shape} height={height} watch={review}>
            {review.map((card, place) => (
              <ReviewTile
                key={card.variant.id}
                {...shared}
                card={card}
                place={`${places} ${place}`}
                height={height}
                version={versionOf(card)}
                disabled={disabled}
              />
            ))}
          </ReviewRow>
          {!disabled && <Refusal chatId={chatId} />}
        </Group>
      )}
      {making.length > 0 && (
        <Group title={COPY.groups.generating} count={making.length}>
          <ul className="flex flex-col gap-3">
            {[...groupBy(making, ({ ticket }) => ticket)].map(([ticket, own]) => (
              <MakingRow key={ticket.id} ticket={ticket} cards={own} />
            ))}
          </ul>
        </Group>
      )}
      {ends.map(({ end, ended }) => (
        <Group key={end} title={COPY.groups[end]} count={ended.length}>
          <ul className="grid grid-cols-[repeat(auto-fill,minmax(min(100%,280px),1fr))] gap-3">
            {ended.map((card, place) => (
              <ReadyCard
                key={card.variant.id}
                {...shared}
                card={card}
                place={`${places} ${place}`}
                version={versionOf(card)}
                canChange={canChange}
                onBelow={(from) => onBelow?.(card.variant.id, from)}
              />
            ))}
          </ul>
        </Group>
      ))}
      <EarlierStrip label={earlierLabel(orphans)} renders={orphans} onOpen={lightbox.open} />
      <VariantFullScreen
        chatId={chatId}
        cards={cards.flatMap((card) => shownInFull(card, card.variant.id === fullId, sources))}
        openedId={fullId}
        versionOf={versionOf}
        disabled={disabled}
        onOpenedChange={setFullId}
      />
      <MediaLightbox media={lightbox.media} onClose={lightbox.close} />
    </div>
  )
}

/**
 * If a result gets a new version while it is open in full screen, the new version is shown. Other
 * replaced results cannot be opened in full screen.
 */
function shownInFull(card: PanelCard, isOpen: boolean, sources: readonly ReviewSource[]) {
  if (card.replacedBy === null) return card
  const { ticket, label } = card
  const isHere = isOpen && sources.some((source) => source.ticket === ticket)
  const now = isHere ? panelModel([{ ticket, label }]).cards : []
  return now.find(({ variant }) => variant.id === card.variant.id) ?? []
}

/** The group of a result that needs no more decisions. */
function endOf({ variant, replacedBy }: PanelCard): (typeof ENDS)[number] {
  if (replacedBy !== null) return 'replaced'
  return wasNotMade(variant) ? 'out' : 'done'
}

const earlierLabel = (renders: readonly Render[]) =>
  renders.every(({ step }) => step === KEYFRAME_STEP) ? COPY.kinds.keyframes : COPY.groups.earlier
