import { FIRST_RUN_COPY } from './first-run-copy.ts'
import {
  Board,
  Caption,
  ChipArrow,
  ChipIcon,
  ChipPhoto,
  ClipFigure,
  StepChip,
  Visual,
} from './visual-parts.tsx'

const COPY = FIRST_RUN_COPY.plivan.visual

/** Illustrates how one product becomes several ads. */
export const PlivanVisual = () => (
  <Visual label={COPY.label} className="gap-0">
    <div className="flex items-center gap-4">
      <StepChip lead={<ChipPhoto slot={COPY.photoSlot} />} line={COPY.photo} name={COPY.product} />
      <ChipArrow />
      <StepChip
        lead={<ChipIcon name="sparkle" />}
        line={COPY.aiPick}
        name={COPY.aiPickWhat}
        tone="purple"
      />
    </div>
    <span className="my-1.5 ml-[78%] h-5 w-0.5 rounded-pill bg-line-3" />
    <Board title={COPY.videos}>
      <div className="grid grid-cols-3 gap-3">
        {COPY.clips.map(({ slot, name, line }) => (
          <ClipFigure key={slot} slot={slot} className="aspect-[7/9]">
            <Caption name={name} line={line} />
          </ClipFigure>
        ))}
      </div>
    </Board>
  </Visual>
)
