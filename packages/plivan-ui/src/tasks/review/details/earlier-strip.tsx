import type { LightboxMedia } from '../../../kit/media/lightbox.ts'
import { MediaThumbnail } from '../../../kit/media/media-thumbnail.tsx'
import { VIDEO_LAST_GATE } from '../../../work/constants.ts'
import type { Render } from '../../model/results/variant-renders.ts'
import { stepKind } from '../panel/result-words.ts'
import { REVIEW_COPY } from '../review-copy.ts'

interface EarlierStripProps {
  label: string
  renders: readonly Render[]
  onOpen: (media: LightboxMedia) => void
}

/** Thumbnails of earlier versions, or of the pictures that a result was made from. */
export const EarlierStrip = ({ label, renders, onOpen }: EarlierStripProps) =>
  renders.length > 0 && (
    <section aria-label={label} className="flex min-w-0 flex-col gap-2">
      <span className="text-12 text-ink-3">{label}</span>
      <div className="flex flex-wrap gap-1.5">
        {renders.map(({ key, url, name, step, version }) => (
          <MediaThumbnail
            key={key}
            media={{ kind: step === VIDEO_LAST_GATE ? 'video' : 'image', url, name }}
            variant="framed"
            title={REVIEW_COPY.earlierTitle(stepKind(step), version)}
            onOpen={onOpen}
            className="size-12"
          />
        ))}
      </div>
    </section>
  )
