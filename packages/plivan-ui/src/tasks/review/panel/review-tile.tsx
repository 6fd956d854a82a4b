import { variantKeyframes } from '@plivan/contract/records/variant.ts'
import { Icon } from '../../../kit/icon.tsx'
import type { LightboxMedia } from '../../../kit/lightbox.ts'
import { cn } from '../../../lib/cn.ts'
import { KeyframeGrid } from '../../entry/keyframe-grid.tsx'
import { KEYFRAME_COPY } from '../../model/keyframe-copy.ts'
import { videoRatio } from '../../model/ticket-media.ts'
import { PinPicture } from '../notes/pin-picture.tsx'
import { useResultNotes } from '../notes/use-result-notes.ts'
import { REVIEW_COPY as COPY } from '../review-copy.ts'
import { reviewDesk, useReview } from '../verdicts/review-desk.ts'
import { pointAt } from '../words/focus-words.ts'
import type { PanelCard } from './panel-model.ts'
import { mediaOf } from './result-media.ts'
import { kindLine, resultName, videoFacts } from './result-words.ts'
import { isFramesCard, type RowShape } from './row-shape.ts'
import { TileActions } from './tile-actions.tsx'
import { ApprovalSending, UndoRing } from './undo-ring.tsx'

/** In px. */
const TALL = { width: 150, height: 267 }
const SQUARE = { width: 200, height: 200 }
/** Several key frames need more room than one. */
const BOARD_WIDTH = 220

export interface ReviewTileProps {
  chatId: string
  card: PanelCard
  shape: RowShape
  version: number
  disabled: boolean
  /** Opens the result in full. */
  onFull: (variantId: string) => void
  onOpen: (media: LightboxMedia) => void
}

/** A result that waits for the operator's verdict. */
export function ReviewTile(props: ReviewTileProps) {
  const { chatId, card, shape, version, disabled, onFull, onOpen } = props
  const { variant, ticket } = card
  const { id, status, url } = variant
  const name = resultName(variant)
  const { pins, pending, takesPins, isEdited } = useResultNotes(variant, ticket)
  const isHeld = useReview(chatId, ({ held }) => held.some((result) => result.id === id))
  const isSending = useReview(chatId, ({ judging }) => judging.includes(id))
  const sendsAt = useReview(chatId, (state) => state.sendsAt)
  const frames = variantKeyframes(variant)
  const isBoard = isFramesCard(variant) && frames.length > 1
  const isCovered = isHeld || isSending
  const { width, height } = tileSize(card, shape, isBoard)
  const line = [kindLine(variant, ticket, version), videoFacts(variant, ticket), card.label]
    .filter(Boolean)
    .join(' · ')
  const [first] = frames
  function tagOf() {
    if (status === 'failed') return null
    return isBoard && first ? KEYFRAME_COPY.tag(first.index, first.role) : `v${version}`
  }
  const picture = (
    <PinPicture
      media={mediaOf(variant)}
      tag={tagOf()}
      pins={isCovered ? [] : pins}
      pending={pending}
      onPin={
        takesPins && !disabled && !isCovered ? (at) => pointAt(chatId, variant, at) : undefined
      }
      onOpen={() => onFull(id)}
      openLabel={COPY.full(name)}
      blurred={isCovered || status === 'failed'}
    />
  )
  return (
    <li data-result={id} data-version={variant.version} className="shrink-0" style={{ width }}>
      <div
        className={cn(
          'relative overflow-hidden rounded-md bg-glass-2 text-white',
          isEdited && 'shadow-ring-select',
        )}
        style={{ height }}
      >
        {isBoard && !isCovered ? (
          <KeyframeGrid frames={frames} name={name} first={picture} tags="top" onOpen={onOpen} />
        ) : (
          picture
        )}
        {!url && status === 'failed' && <Failure text={variant.error} />}
        {isHeld && <UndoRing sendsAt={sendsAt} />}
        {isSending && !isHeld && <ApprovalSending />}
        <TileActions
          desk={reviewDesk(chatId)}
          card={card}
          disabled={disabled}
          state={isHeld ? 'held' : isSending ? 'sending' : 'open'}
          onFull={() => onFull(id)}
        />
      </div>
      <div className="mt-2 truncate text-13 font-medium text-ink-1" title={name}>
        {name}
      </div>
      <div className="truncate text-12 text-ink-3" title={line}>
        {line}
      </div>
    </li>
  )
}

/** All tiles of a row are equally high. A video takes the width that its shape needs. */
function tileSize({ variant, ticket }: PanelCard, shape: RowShape, isBoard: boolean) {
  if (shape === 'square') return SQUARE
  if (variant.media === 'image') return TALL
  const width = Math.round(TALL.height * videoRatio(ticket.params))
  return { ...TALL, width: isBoard ? Math.max(width, BOARD_WIDTH) : width }
}

const Failure = ({ text }: { text: string | null }) => (
  <div className="pointer-events-none absolute inset-0 flex flex-col items-center justify-center gap-2 bg-black/55 px-3 pb-10 text-center text-12">
    <Icon name="alert" className="text-[#ff9f97]" />
    <b className="text-13 font-semibold">{COPY.failed}</b>
    {text && <span className="line-clamp-4 text-white/80">{text}</span>}
  </div>
)
