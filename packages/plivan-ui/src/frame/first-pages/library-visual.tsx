import { Progress } from '../../kit/progress/progress.tsx'
import { FIRST_RUN_COPY } from './first-run-copy.ts'
import { Caption, ClipFigure, ClipPill, Visual } from './visual-parts.tsx'

const COPY = FIRST_RUN_COPY.library.visual
const [ready, making, version] = COPY.clips

/** Shows three clips: one ready, one in progress and one new version. */
export const LibraryVisual = () => (
  <Visual label={COPY.label} className="grid grid-cols-3">
    <ClipFigure
      slot={ready.slot}
      className="aspect-[11/16]"
      over={
        <ClipPill tone="ok" icon="check">
          {COPY.ready}
        </ClipPill>
      }
    >
      <Caption {...ready} />
    </ClipFigure>
    <ClipFigure
      slot={making.slot}
      dimmed
      className="aspect-[11/16]"
      over={
        <>
          <ClipPill tone="run">{COPY.making}</ClipPill>
          <Progress
            value={COPY.makingPercent}
            label={COPY.making}
            aria-hidden
            className="absolute inset-x-3 bottom-4 w-auto bg-white/25 [&>*]:bg-white"
          />
        </>
      }
    >
      <Caption {...making} />
    </ClipFigure>
    <ClipFigure
      slot={version.slot}
      className="aspect-[11/16]"
      over={<ClipPill>{COPY.version}</ClipPill>}
    >
      <Caption {...version} />
    </ClipFigure>
  </Visual>
)
