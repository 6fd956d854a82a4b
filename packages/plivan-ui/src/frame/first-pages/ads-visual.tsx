import { Icon } from '../../kit/look/icon.tsx'
import { FIRST_RUN_COPY } from './first-run-copy.ts'
import { Sparkline } from './lines.tsx'
import { Board, Caption, ClipFigure, ClipPill, Visual } from './visual-parts.tsx'

const COPY = FIRST_RUN_COPY.campaigns.visual

/** Shows ads ranked by their sales. */
export const AdsVisual = () => (
  <Visual label={COPY.label}>
    <div className="flex gap-2">
      <span className="flex h-8 items-center gap-2 rounded-pill bg-glass-2 px-3 text-13 font-medium">
        <Icon name="meta" size={15} className="text-blue" />
        {COPY.source}
      </span>
      <span className="flex h-8 items-center gap-2 rounded-pill bg-glass-2 px-3 text-13 font-medium">
        <Icon name="calendar" size={15} className="text-ink-3" />
        {COPY.range}
      </span>
    </div>
    <Board title={COPY.title}>
      <div className="grid grid-cols-3 gap-3">
        {COPY.ads.map(({ slot, rank, stat, who, roas, seed }) => (
          <ClipFigure
            key={slot}
            slot={slot}
            className="aspect-[11/12]"
            over={
              <ClipPill tone="rank" icon="star">
                {rank}
              </ClipPill>
            }
          >
            <Caption name={stat} line={who} />
            <div className="mt-2.5 flex items-baseline justify-between border-t border-line-2 pt-2">
              <span className="text-12 text-ink-3">{COPY.returnLabel}</span>
              <b className="text-14 font-semibold tabular-nums">{roas}</b>
            </div>
            <Sparkline seed={seed} />
          </ClipFigure>
        ))}
      </div>
    </Board>
  </Visual>
)
