import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { memo, type MouseEvent, useRef, useState } from 'react'
import { useNavigate } from 'react-router'
import { shallow } from 'zustand/shallow'
import { MediaTile, type TilePick } from '../../kit/media/media-tile.tsx'
import { TileBusy } from '../../kit/tiles/tile-cover.tsx'
import { useJustSaved } from '../editing/just-saved.ts'
import { unpickableProps } from '../grid/unpickable-props.ts'
import { libraryIsAd } from '../items/item-kind.ts'
import type { ReviewHandle } from '../items/review-handle.ts'
import { libraryTextPending } from '../items/text-version.ts'
import { useTicketOf } from '../items/ticket-of.ts'
import { libraryTileTag } from '../items/tile-tag.ts'
import { LIBRARY_COPY as COPY } from '../library-copy.ts'
import { LibraryNameField } from '../rename/library-name-field.tsx'
import { useLibraryNew } from '../seen/seen-visit.ts'
import { CardLabel } from './card-label.tsx'
import { cardLine, itemLength } from './card-line.ts'
import { LibraryCardMenu } from './card-menu.tsx'
import { LibraryMusicTool } from './music-tool.tsx'
import { NewVersionOffer } from './new-version-offer.tsx'
import { ReviewActions, useReviewTarget } from './review-actions.tsx'
import { TextFailure } from './text-state.tsx'

interface CardPick {
  /** Whether the operator is picking items. */
  selecting: boolean
  picked: boolean
}

interface LibraryCardProps {
  item: LibraryItem
  /** The width of the card's place in the grid, divided by its height. */
  ratio: number
  /** The index of the card in the grid. */
  place: number
  productName: string | null
  /** The cost per purchase of the item's ads, in words. Null until it is known. */
  performance: string | null
  /** Whether the item's chat is archived. */
  archived: boolean
  review: ReviewHandle | null
  pick: CardPick
  onPick: (item: LibraryItem, event: MouseEvent) => void
  onOpen: (item: LibraryItem) => void
  onChanged: (item: LibraryItem) => void
  onSize: (item: LibraryItem, width: number, height: number) => void
}

/** A Library item. It renders again only when one of its props has changed. */
export const LibraryCard = memo(LibraryCardView, sameLibraryCardProps)

function LibraryCardView({
  item,
  ratio,
  place,
  productName,
  performance,
  archived,
  review,
  pick,
  onPick,
  onOpen,
  onChanged,
  onSize,
}: LibraryCardProps) {
  const { name, media, url, posterUrl } = item
  const navigate = useNavigate()
  const target = useReviewTarget(item, review)
  const ticket = useTicketOf(item.ticketId)
  const { isNew, ref } = useLibraryNew(item)
  const isJustSaved = useJustSaved(item.id)
  const [measured, setMeasured] = useState<{ url: string | null; seconds: number }>()
  const [renaming, setRenaming] = useState(false)
  const menu = useRef<HTMLButtonElement>(null)
  const pending = libraryTextPending(item)
  // The chat that makes the item may be unknown here: it may belong to a colleague or have just
  // ended.
  const isRendering = item.verdict === 'rendering'
  const busy = isRendering
    ? COPY.statuses.generating
    : pending === 'rendering' && COPY.text.busy[media]
  const isFinished = !isRendering && !pending
  const tag = libraryTileTag(item, review !== null, ticket, archived || undefined)
  // While a cut or a text is being rendered, the card shows the uncut video.
  const length = itemLength(item, measured?.url === url ? measured.seconds : undefined)
  const isAd = libraryIsAd(item)
  const tilePick: TilePick = {
    picked: pick.picked,
    picking: pick.selecting,
    onPick: (event) => onPick(item, event),
  }

  function endRenaming(byKey: boolean) {
    setRenaming(false)
    if (byKey) menu.current?.focus()
  }

  function open() {
    if (review) void navigate(target.to, { state: target.state })
    else onOpen(item)
  }

  return (
    <MediaTile
      ref={(tile) => {
        if (isJustSaved) tile?.scrollIntoView({ block: 'center' })
        return ref(tile)
      }}
      glow={isJustSaved}
      media={{ kind: media, url, name, poster: posterUrl }}
      ratio={ratio}
      onOpen={open}
      openLabel={review ? reviewLabel(item) : undefined}
      label={!busy && <CardLabel item={item} tag={tag} isNew={isNew} />}
      length={isFinished ? length : undefined}
      cover={busy && <TileBusy text={busy} />}
      pick={isAd && isFinished ? tilePick : undefined}
      tools={
        !pick.selecting &&
        isFinished && (
          <>
            <LibraryMusicTool item={item} onChanged={onChanged} />
            <LibraryCardMenu
              item={item}
              trigger={menu}
              onChanged={onChanged}
              onRename={() => setRenaming(true)}
            />
          </>
        )
      }
      action={
        pick.selecting ? undefined : pending === 'failed' ? (
          <TextFailure item={item} onChanged={onChanged} />
        ) : (
          review && (
            <ReviewActions item={item} review={review} place={place} onChanged={onChanged} />
          )
        )
      }
      offer={
        !pick.selecting &&
        isAd &&
        isFinished &&
        ticket && <NewVersionOffer item={item} ticket={ticket} />
      }
      title={renaming ? <LibraryNameField item={item} onDone={endRenaming} /> : name}
      line={
        !renaming &&
        cardLine(item, productName, { length, hasAction: review !== null, performance })
      }
      onSize={(width, height) => onSize(item, width, height)}
      onLength={(seconds) => setMeasured({ url, seconds })}
      // Only finished ads can be picked.
      {...unpickableProps(pick.selecting && !(isAd && isFinished))}
    />
  )
}

/** A video opens in its review, a picture in its chat. */
const reviewLabel = ({ media, name }: LibraryItem) =>
  media === 'video' ? COPY.card.reviewOf(name) : COPY.openChatOf(name)

/** `pick` and `review` are new objects on every render, so their contents are compared. */
function sameLibraryCardProps(before: LibraryCardProps, after: LibraryCardProps) {
  const { pick, review, ...others } = before
  const { pick: nextPick, review: nextReview, ...nextOthers } = after
  return shallow(pick, nextPick) && shallow(review, nextReview) && shallow(others, nextOthers)
}
