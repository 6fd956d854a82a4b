import {
  Tooltip,
  TooltipContent,
  TooltipProvider,
  TooltipTrigger,
} from '../../kit/layers/tooltip.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import type { EstimateNote } from '../entry/estimates.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'

const COPY = RETARGETING_COPY.who

/** Explains how an estimate was calculated. */
export const HowPopover = ({ note }: { note: EstimateNote }) => (
  <TooltipProvider delayDuration={100}>
    <Tooltip>
      <TooltipTrigger
        type="button"
        aria-label={COPY.how}
        // A click on the surrounding row opens the flow.
        onClick={(event) => event.stopPropagation()}
        onKeyDown={(event) => event.stopPropagation()}
        className="flex rounded-pill text-ink-3"
      >
        <Icon name="info" size={14} />
      </TooltipTrigger>
      <TooltipContent className="flex w-75 max-w-75 flex-col gap-1 p-3.5 text-wrap">
        <span className="font-semibold">{COPY.how}</span>
        {note.lines.map((line) => (
          <span key={line} className="text-ink-2 tabular-nums">
            {line}
          </span>
        ))}
        <span className="mt-1 border-t border-line-2 pt-2 font-semibold tabular-nums">
          {note.sum}
        </span>
        {note.source && <span className="text-12 text-ink-3">{note.source}</span>}
      </TooltipContent>
    </Tooltip>
  </TooltipProvider>
)
