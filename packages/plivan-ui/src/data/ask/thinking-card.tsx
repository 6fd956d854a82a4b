import { Card } from '../../kit/layout/card.tsx'
import { DATA_COPY } from '../data-copy.ts'

/** Shown in place of an answer until it arrives. */
export const ThinkingCard = ({ line }: { line: string }) => (
  <Card role="status" className="h-13 animate-fade-in flex-row items-center gap-3 px-5 text-14">
    <span aria-hidden className="flex gap-1">
      {['0s', '0.2s', '0.4s'].map((delay) => (
        <span
          key={delay}
          className="size-1.5 animate-blink rounded-pill bg-blue"
          style={{ animationDelay: delay }}
        />
      ))}
    </span>
    <span>
      <b className="font-semibold">{DATA_COPY.ask.thinking}</b>
      {line && ` · ${line}`}
    </span>
  </Card>
)
