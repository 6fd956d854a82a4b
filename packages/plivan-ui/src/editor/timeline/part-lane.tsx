import type { PointerEvent } from 'react'
import type { FilmstripSprite } from '../../kit/media/filmstrip.ts'
import { clipsDuration, clipStarts, thousandths } from '../../kit/player/clips.ts'
import { cn } from '../../lib/cn.ts'
import { cutEnds, startPull } from '../document/cut-ends.ts'
import type { EditorDocument } from '../document/editor-document.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'
import type { Selection } from '../state/selection.ts'
import { Frames } from './frames.tsx'
import type { MovingPart } from './use-clip-gestures.ts'

const COPY = TEXT_EDITOR_COPY.timeline

/** In px. */
export const PART_LANE_HEIGHT = 66
const STRIP_HEIGHT = 56

interface PartLaneProps {
  doc: EditorDocument
  /** The document as the current drag of a grip would leave it. */
  draft: EditorDocument | null
  moving: MovingPart | null
  sourceDuration: number
  strip: FilmstripSprite | null
  pxPerSecond: number
  name: string
  selected: Selection | null
  trimming: string | null
  picture: boolean
  onPointerDown: (event: PointerEvent<HTMLElement>) => void
  onSelect: (id: string) => void
}

/** The kept parts of the video in order, between the cut-off start and end of the source. */
export function PartLane({
  doc,
  draft,
  moving,
  sourceDuration,
  strip,
  pxPerSecond,
  name,
  selected,
  trimming,
  picture,
  onPointerDown,
  onSelect,
}: PartLaneProps) {
  const { clips } = draft ?? doc
  const starts = clipStarts(clips)
  const { lead, tail } = cutEnds(clips, sourceDuration)
  const frames = { strip, sourceDuration, pxPerSecond, height: STRIP_HEIGHT }
  const pull = draft && startPull(doc, draft)
  /**
   * Shifts a part whose start is dragged, and all later ones, so that this edge follows the pointer
   * and the rest stays where it was.
   */
  const pulledBy = (index: number) => (pull && pull.index > 0 && index >= pull.index ? pull.by : 0)

  return (
    <div
      data-lane
      className="relative"
      style={{ height: PART_LANE_HEIGHT, ...(strip && stripFile(strip)) }}
    >
      {lead > 0 && <CutEnd edge="head" at={0} span={lead} from={0} {...frames} />}
      {clips.map((clip, index) => {
        const length = clip.out - clip.in
        const place = { name, position: index + 1, count: clips.length }
        const at = thousandths(lead + (starts[index] ?? 0) + pulledBy(index))
        const isMoving = moving?.id === clip.id
        return (
          <button
            key={clip.id}
            type="button"
            data-part={clip.id}
            disabled={picture}
            aria-label={COPY.part(place, length)}
            title={COPY.partTitle(place, length)}
            aria-pressed={selected?.kind === 'clip' && selected.id === clip.id}
            data-trimming={trimming === clip.id || undefined}
            onPointerDown={onPointerDown}
            onClick={() => onSelect(clip.id)}
            className={cn(
              'group/part absolute top-[5px] min-w-1.5 overflow-hidden rounded-6 bg-glass-3 text-left -outline-offset-2 select-none',
              'aria-pressed:z-1 aria-pressed:shadow-[0_0_0_2px_var(--color-blue)]',
              !draft &&
                !isMoving &&
                'transition-[left] duration-panel ease-fast motion-reduce:transition-none',
              isMoving && 'z-2 cursor-grabbing opacity-90 shadow-pop',
            )}
            style={{
              left: at * pxPerSecond,
              width: Math.max(length * pxPerSecond - (clips.length > 1 ? 2 : 0), 6),
              height: STRIP_HEIGHT,
              ...(isMoving && { translate: `${moving.dx}px` }),
            }}
          >
            <Frames {...frames} from={clip.in} span={length} />
            <PartLabel {...place} length={length} />
            {!picture && (
              <>
                <PartGrip edge="in" className="left-0" />
                <PartGrip edge="out" className="right-0" />
              </>
            )}
          </button>
        )
      })}
      {tail > 0 && (
        <CutEnd
          edge="tail"
          at={lead + clipsDuration(clips) + pulledBy(clips.length - 1)}
          span={tail}
          from={sourceDuration - tail}
          {...frames}
        />
      )}
      {moving && (
        <span
          className="absolute inset-y-0.5 z-2 w-0.5 rounded-2 bg-blue"
          style={{ left: (lead + moving.at) * pxPerSecond - 2 }}
        />
      )}
    </div>
  )
}

/** All frames of the lane come from this image. */
const stripFile = ({ url }: FilmstripSprite): React.CSSProperties & Record<'--strip', string> => ({
  '--strip': `url(${JSON.stringify(url)})`,
})

interface PartLabelProps {
  name: string
  position: number
  count: number
  length: number
}

/** The parts of a split video are numbered, because its name would be the same on each. */
const PartLabel = ({ name, position, count, length }: PartLabelProps) => (
  <span className="absolute top-1 left-1.5 flex max-w-[calc(100%-12px)] gap-1 overflow-hidden rounded-4 bg-black/60 px-1.5 text-11 font-medium whitespace-nowrap text-white tabular-nums group-aria-pressed/part:left-3.5 group-aria-pressed/part:max-w-[calc(100%-28px)]">
    <span className="min-w-0 truncate">{count > 1 ? COPY.partName(position) : name}</span>
    <span>· {TEXT_EDITOR_COPY.seconds(length)} s</span>
  </span>
)

const PartGrip = ({ edge, className }: { edge: 'in' | 'out'; className: string }) => (
  <span
    data-grip={edge}
    className={cn(
      'absolute inset-y-0 w-2.5 cursor-ew-resize group-aria-pressed/part:bg-blue group-data-trimming/part:w-3.5',
      'after:absolute after:inset-y-5 after:left-1/2 after:w-0.5 after:-translate-x-1/2 after:rounded-2 after:bg-white after:opacity-0 group-aria-pressed/part:after:opacity-100',
      className,
    )}
  />
)

interface CutEndProps extends Omit<React.ComponentProps<typeof Frames>, 'span' | 'from'> {
  edge: 'head' | 'tail'
  /** In seconds from the lane's left edge. */
  at: number
  span: number
  /** In seconds of the source. */
  from: number
}

/** The section that was cut off at the start or end of the source. */
const CutEnd = ({ edge, at, span, from, ...frames }: CutEndProps) => (
  <span
    aria-hidden
    data-edge={edge}
    className="absolute top-[5px] overflow-hidden rounded-6 bg-glass-4 opacity-30 grayscale"
    style={{
      left: at * frames.pxPerSecond,
      width: Math.max(span * frames.pxPerSecond - 2, 0),
      height: frames.height,
    }}
  >
    <Frames {...frames} from={from} span={span} />
  </span>
)
