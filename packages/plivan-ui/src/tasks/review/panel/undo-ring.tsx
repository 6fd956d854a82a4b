import { Icon } from '../../../kit/look/icon.tsx'
import { useNow } from '../../../kit/watch/now.ts'
import { APPROVE_UNDO_MS } from '../../model/constants.ts'
import { REVIEW_COPY as COPY } from '../review-copy.ts'

const SIZE = 40
const RADIUS = 18
const LENGTH = 2 * Math.PI * RADIUS

/** Covers an approved tile. The ring empties until the approval is sent. */
export function UndoRing({ sendsAt }: { sendsAt: number }) {
  const left = Math.max(sendsAt - useNow(250), 0)
  return (
    <Cover approves line={COPY.sentIn(Math.max(Math.ceil(left / 1000), 1))}>
      <circle
        cx={SIZE / 2}
        cy={SIZE / 2}
        r={RADIUS}
        strokeDasharray={LENGTH}
        strokeDashoffset={LENGTH * (1 - left / APPROVE_UNDO_MS)}
        className="transition-[stroke-dashoffset] duration-[250ms] ease-linear"
      />
    </Cover>
  )
}

/** Covers a tile while the verdict on it is being sent. */
export const VerdictSending = ({ approves }: Pick<CoverProps, 'approves'>) => (
  <Cover approves={approves} line={COPY.sending}>
    <circle
      cx={SIZE / 2}
      cy={SIZE / 2}
      r={RADIUS}
      strokeDasharray={`${LENGTH / 4} ${LENGTH}`}
      className="origin-center animate-spin"
    />
  </Cover>
)

interface CoverProps {
  approves: boolean
  line: string
  children: React.ReactNode
}

const Cover = ({ approves, line, children }: CoverProps) => (
  <output className="pointer-events-none absolute inset-0 flex flex-col items-center justify-center pb-8 text-center text-13 text-white">
    <span className="relative grid size-10 place-items-center">
      <svg
        aria-hidden
        viewBox={`0 0 ${SIZE} ${SIZE}`}
        fill="none"
        stroke="currentColor"
        strokeWidth={2}
        className="absolute inset-0 -rotate-90"
      >
        {children}
      </svg>
      {approves && <Icon name="check" size={20} strokeWidth={2} />}
    </span>
    {approves && <b className="mt-2 font-semibold">{COPY.approved}</b>}
    <span className="text-12 text-white/80 tabular-nums">{line}</span>
  </output>
)
