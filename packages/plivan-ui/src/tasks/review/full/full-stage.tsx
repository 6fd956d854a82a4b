import { variantKeyframes } from '@plivan/contract/records/variant.ts'
import { useEffect, useState } from 'react'
import { ViewMedium, ViewStage } from '../../../kit/layout/view-frame.tsx'
import { useLightbox } from '../../../kit/media/lightbox.ts'
import { MediaLightbox } from '../../../kit/media/media-lightbox.tsx'
import { MediaPlayer } from '../../../kit/player/media-player.tsx'
import { setPinDraft } from '../../../work/record/task-mock-store.ts'
import { KEYFRAME_COPY } from '../../../work/results/keyframe-copy.ts'
import { KeyframeGrid } from '../../../work/results/keyframe-grid.tsx'
import { videoRatio } from '../../../work/results/ticket-media.ts'
import { NoteField } from '../notes/note-field.tsx'
import { PinPicture } from '../notes/pin-picture.tsx'
import { useResultNotes } from '../notes/use-result-notes.ts'
import type { PanelCard } from '../panel/panel-model.ts'
import { mediaOf } from '../panel/result-media.ts'
import { isFramesCard } from '../panel/row-shape.ts'
import { REVIEW_COPY as COPY } from '../review-copy.ts'

/** The result itself. A press on a picture pins a note to it. */
export function FullStage({ card, takesPins }: { card: PanelCard; takesPins: boolean }) {
  const { variant, ticket } = card
  const notes = useResultNotes(variant, ticket)
  const lightbox = useLightbox()
  const media = mediaOf(variant)
  const ratio = videoRatio(ticket.params)
  const pictureRatio = usePictureRatio(variant.media === 'image' ? media.url : null)
  const frames = isFramesCard(variant) ? variantKeyframes(variant) : []
  const isBoard = frames.length > 1
  const [first] = frames

  if (!media.url) {
    const text = variant.status === 'failed' ? COPY.full_view.notMade : COPY.full_view.beingMade
    return (
      <ViewStage>
        <p className="max-w-80 text-center text-14 text-ink-3">{text}</p>
      </ViewStage>
    )
  }
  if (media.kind === 'video') {
    return (
      <ViewStage>
        <ViewMedium ratio={ratio}>
          <MediaPlayer media={media} autoPlay className="size-full" />
        </ViewMedium>
      </ViewStage>
    )
  }
  const canPin = takesPins && notes.takesPins
  const picture = (
    <PinPicture
      media={media}
      tag={isBoard && first ? KEYFRAME_COPY.tag(first.index, first.role) : null}
      pins={notes.pins}
      pending={notes.pending}
      onPin={
        canPin
          ? (at) => setPinDraft({ ticketId: ticket.id, variantId: variant.id, ...at })
          : undefined
      }
      onOpen={() => lightbox.open(media)}
      openLabel={COPY.full(media.name)}
    />
  )
  const field = notes.pending && <NoteField variant={variant} at={notes.pending} />
  return (
    <ViewStage
      foot={
        canPin &&
        notes.pins.length === 0 && (
          <p className="text-center text-13 text-ink-3">{COPY.notes.click}</p>
        )
      }
    >
      <ViewMedium
        ratio={isBoard ? ratio * frames.length : variant.media === 'video' ? ratio : pictureRatio}
      >
        {isBoard ? (
          <KeyframeGrid
            inRow
            tags="top"
            frames={frames}
            name={media.name}
            onOpen={lightbox.open}
            first={
              <>
                {picture}
                {field}
              </>
            }
          />
        ) : (
          <>
            {picture}
            {field}
          </>
        )}
      </ViewMedium>
      <MediaLightbox media={lightbox.media} onClose={lightbox.close} />
    </ViewStage>
  )
}

/** The shape of a picture, which only its file tells; square until then. */
function usePictureRatio(url: string | null) {
  const [ratio, setRatio] = useState(1)
  useEffect(() => {
    if (!url) return undefined
    const picture = new Image()
    picture.onload = () => setRatio(picture.naturalWidth / picture.naturalHeight || 1)
    picture.src = url
    return () => {
      picture.onload = null
    }
  }, [url])
  return ratio
}
