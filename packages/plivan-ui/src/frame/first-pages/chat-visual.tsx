import { Icon } from '../../kit/look/icon.tsx'
import { FIRST_RUN_COPY } from './first-run-copy.ts'
import {
  Caption,
  ChipArrow,
  ChipIcon,
  ChipPhoto,
  ClipFigure,
  ClipPill,
  StepChip,
  Visual,
} from './visual-parts.tsx'

const COPY = FIRST_RUN_COPY.chat.visual

/** Illustrates how a request becomes a video. */
export const ChatVisual = () => (
  <Visual label={COPY.label}>
    <div className="flex items-center gap-3">
      <StepChip lead={<ChipPhoto slot="zorvel-tilt" />} line={COPY.photo} name={COPY.product} />
      <ChipArrow />
      <StepChip
        lead={<ChipIcon name="ai-create" className="text-blue" />}
        line={COPY.plan}
        name={COPY.cost}
        // Wider than the other steps, because it also holds a button.
        className="flex-[1.7]"
      >
        <span className="flex h-7.5 items-center rounded-pill bg-accent px-3 text-13 font-semibold text-white">
          {COPY.approve}
        </span>
      </StepChip>
    </div>
    <div className="grid grid-cols-[minmax(0,1.4fr)_minmax(0,1fr)] gap-3">
      <div className="flex flex-col gap-6 rounded-14 bg-glass-1 p-4">
        <p className="ml-12 rounded-lg rounded-br-xs bg-blue-tint px-4 py-2.5 text-14">
          {COPY.asked}
        </p>
        <div className="flex gap-3">
          <Icon name="ai-create" size={20} className="text-blue" />
          <div className="min-w-0">
            <b className="block text-14 font-semibold">{COPY.plan}</b>
            <span className="text-13 text-ink-3">{COPY.cost}</span>
          </div>
        </div>
      </div>
      <ClipFigure
        slot="zorvel-hold-talk"
        className="aspect-square"
        over={
          <ClipPill tone="ok" icon="check">
            {FIRST_RUN_COPY.library.visual.ready}
          </ClipPill>
        }
      >
        <Caption name={COPY.video} line={COPY.videoLine} />
      </ClipFigure>
    </div>
  </Visual>
)
