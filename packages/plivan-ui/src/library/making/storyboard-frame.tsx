import { Icon } from '../../kit/look/icon.tsx'
import { CdnImg } from '../../kit/media/cdn-img.tsx'
import { useFailedFiles } from '../../kit/media/failed-files.ts'
import { LazyVideo } from '../../kit/media/lazy-video.tsx'
import { KeyframeGrid } from '../../work/results/keyframe-grid.tsx'
import type { MakingSet } from '../../work/results/making-sets.ts'
import { LIBRARY_COPY } from '../library-copy.ts'

const COPY = LIBRARY_COPY.making

interface StoryboardFrameProps {
  frame: MakingSet['all'][number]
  /** The number of further frames that are not shown. */
  more?: number
  onSize: (width: number, height: number) => void
}

/** One picture of a set that is being made. */
export function StoryboardFrame({ frame, more = 0, onSize }: StoryboardFrameProps) {
  const { name, frames, picture, clip, approved } = frame
  const source = frames.map(({ url }) => url).join(' ') || picture || clip || ''
  const files = useFailedFiles()
  const fail = () => files.fail(source)
  const className = 'absolute inset-0 size-full object-cover'
  return (
    <div className="relative min-h-0 min-w-0 overflow-hidden bg-[#1c1c20] light:bg-[#e9eaec]">
      {files.hasFailed(source) ? (
        <span className="flex size-full flex-col items-center justify-center gap-1.5 p-2 text-center text-11 text-white/70 light:text-ink-3">
          <Icon name="image" size={18} />
          {LIBRARY_COPY.unavailable}
        </span>
      ) : frames.length > 1 ? (
        <KeyframeGrid frames={frames} name={name} tags="none" onError={fail} />
      ) : picture ? (
        <CdnImg
          src={picture}
          alt={name}
          drawn="fluid"
          className={className}
          onLoad={({ currentTarget: { naturalWidth, naturalHeight } }) =>
            onSize(naturalWidth, naturalHeight)
          }
          onError={fail}
        />
      ) : (
        clip && (
          <LazyVideo
            src={clip}
            tabIndex={-1}
            className={className}
            onSize={onSize}
            onError={fail}
          />
        )
      )}
      {more > 0 && (
        <span
          role="img"
          aria-label={COPY.moreLabel(more)}
          className="absolute inset-0 grid place-items-center bg-black/50 pb-[25%] text-16 font-semibold"
        >
          {COPY.more(more)}
        </span>
      )}
      {approved && (
        <span
          role="img"
          aria-label={COPY.approved}
          className="absolute top-2 right-2 grid size-5 place-items-center rounded-pill bg-green text-white"
        >
          <Icon name="check" size={12} />
        </span>
      )}
    </div>
  )
}
