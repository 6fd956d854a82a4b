import type { FollowedAd } from '@plivan/contract/records/followed-ad.ts'
import { variantKeyframes } from '@plivan/contract/records/variant.ts'
import { useState } from 'react'
import { PressGuard } from '../../../kit/layers/press-guard.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import type { LightboxMedia } from '../../../kit/media/lightbox.ts'
import { cn } from '../../../lib/cn.ts'
import { KEYFRAME_COPY } from '../../../work/results/keyframe-copy.ts'
import { KeyframeGrid } from '../../../work/results/keyframe-grid.tsx'
import { TileCast } from '../details/cast.tsx'
import { followedText } from '../details/followed-words.ts'
import { PinPicture } from '../notes/pin-picture.tsx'
import { useResultNotes } from '../notes/use-result-notes.ts'
import { REVIEW_COPY as COPY } from '../review-copy.ts'
import { chosenVersion, reviewDesk, useReview } from '../verdicts/review-desk.ts'
import { versionVariant } from '../versions/version-ticket.ts'
import { pointAt } from '../words/focus-words.ts'
import type { PanelCard } from './panel-model.ts'
import { mediaOf } from './result-media.ts'
import { earlierInUse, kindLine, resultName, videoFactsOf } from './result-words.ts'
import { TileActions } from './tile-actions.tsx'
import { isStoryboard, tileWidth } from './tile-size.ts'
import { UndoRing, VerdictSending } from './undo-ring.tsx'

export interface ReviewTileProps {
  chatId: string
  card: PanelCard
  /** The position of the tile in its panel. When it changes, presses are ignored for a moment. */
  place: string
  /** In px, the same for all tiles of the row. */
  height: number
  version: number
  disabled: boolean
  onFull: (variantId: string) => void
  onOpen: (media: LightboxMedia) => void
}

/** A result that waits for the operator's verdict. */
export function ReviewTile(props: ReviewTileProps) {
  const { chatId, card, place, height, disabled, onFull, onOpen } = props
  const { variant, ticket } = card
  const { id, status, url, cast, followed } = variant
  const name = resultName(variant)
  const { pins, pending, takesPins, isEdited } = useResultNotes(variant, ticket)
  const isHeld = useReview(chatId, ({ held }) => held.some((result) => result.id === id))
  const isSending = useReview(chatId, ({ judging }) => judging.includes(id))
  const isApproving = useReview(chatId, ({ approving }) => approving.includes(id))
  const sendsAt = useReview(chatId, (state) => state.sendsAt)
  const chosen = useReview(chatId, (state) => chosenVersion(state, variant))
  const earlier = earlierInUse(ticket, variant, chosen)
  const shown = earlier ? versionVariant(variant, earlier) : variant
  const version = props.version - variant.version + shown.version
  const frames = variantKeyframes(variant)
  const hasBoard = isStoryboard(card)
  const isCovered = isHeld || isSending
  const [ratio, setRatio] = useState<number | null>(null)
  const width = tileWidth(card, height, ratio)
  const line = [kindLine(variant, ticket, version), videoFactsOf(variant, ticket), card.label]
    .filter(Boolean)
    .join(' · ')
  const [first] = frames
  function tagOf() {
    if (status === 'failed') return null
    return hasBoard && first ? KEYFRAME_COPY.tag(first.index, first.role) : `v${version}`
  }
  const picture = (
    <PinPicture
      media={mediaOf(shown)}
      tag={tagOf()}
      pins={isCovered ? [] : pins}
      pending={pending}
      onPin={
        takesPins && !disabled && !isCovered ? (at) => pointAt(chatId, variant, at) : undefined
      }
      onOpen={() => onFull(id)}
      openLabel={COPY.full(name)}
      blurred={isCovered || status === 'failed'}
      whole={!hasBoard}
      onSize={(wide, high) => setRatio(wide / high || null)}
    />
  )
  return (
    <li data-result={id} data-version={variant.version} className="shrink-0" style={{ width }}>
      <PressGuard meaning={`${place} ${isHeld}`}>
        <div
          className={cn(
            'relative overflow-hidden rounded-md bg-glass-2 text-white',
            isEdited && 'shadow-ring-select',
          )}
          style={{ height }}
        >
          {hasBoard && !isCovered ? (
            <KeyframeGrid frames={frames} name={name} first={picture} tags="top" onOpen={onOpen} />
          ) : (
            picture
          )}
          {!url && status === 'failed' && <Failure text={variant.error} isLow={height < width} />}
          {isHeld && <UndoRing sendsAt={sendsAt} />}
          {isSending && !isHeld && <VerdictSending approves={isApproving} />}
          <TileActions
            desk={reviewDesk(chatId)}
            card={card}
            disabled={disabled}
            state={isHeld ? 'held' : isSending ? 'sending' : 'open'}
            onFull={() => onFull(id)}
          />
        </div>
        <div className="mt-2 flex flex-wrap gap-x-3 overflow-hidden text-13 font-medium text-ink-1">
          <span className="max-w-full truncate" title={name}>
            {name}
          </span>
          {cast && <TileCast cast={cast} />}
        </div>
        <div className="truncate text-12 text-ink-3" title={line}>
          {line}
        </div>
        {followed && <FollowedWords ad={followed} />}
      </PressGuard>
    </li>
  )
}

function FollowedWords({ ad }: { ad: FollowedAd }) {
  const text = followedText(ad)
  return (
    <div data-kind={ad.kind ?? 'own'} title={text} className="truncate text-12 text-ink-3">
      {text}
    </div>
  )
}

interface FailureProps {
  text: string | null
  /** Whether the tile only has room for a few lines. */
  isLow: boolean
}

const Failure = ({ text, isLow }: FailureProps) => (
  <div className="pointer-events-none absolute inset-0 flex flex-col items-center justify-center gap-2 bg-black/55 px-3 pb-10 text-center text-12">
    <Icon name="alert" className="text-[#ff9f97]" />
    <b className="text-13 font-semibold">{COPY.failed}</b>
    {text && (
      <span className={cn('text-white/80', isLow ? 'line-clamp-1' : 'line-clamp-4')}>{text}</span>
    )}
  </div>
)
