import { Button } from '../../kit/buttons/button.tsx'
import { EmptyState } from '../../kit/layout/empty-state.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import type { PageFlow, PageStep } from '../records/page-flow.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'
import { Node } from './flow-node.tsx'

const COPY = RETARGETING_COPY.flow

interface FlowCanvasProps {
  /** The currency of the ad account. */
  currency?: string | undefined
  flow: PageFlow
  /** The index of the open step. */
  selected: number
  /** Whether messages say how many were sent. */
  numbers: boolean
  onSelect: (index: number) => void
  /** Called by the button that an empty flow shows. */
  onPickTrigger?: () => void
}

/** The steps of a flow, from top to bottom. */
export function FlowCanvas({
  currency,
  flow,
  selected,
  numbers,
  onSelect,
  onPickTrigger,
}: FlowCanvasProps) {
  if (flow.steps.length === 0) {
    return (
      <EmptyState
        className="my-auto py-24"
        icon={<Icon name="zap" />}
        title={COPY.blankTitle}
        description={COPY.pickEventSub}
        action={
          onPickTrigger && (
            <Button variant="primary" onClick={onPickTrigger}>
              <Icon name="plus" />
              {COPY.pickTrigger}
            </Button>
          )
        }
      />
    )
  }
  return (
    <ol className="mx-auto flex w-full max-w-100 flex-col items-center">
      {flow.steps.map((step, index) => (
        // The index is the key, so that a step keeps its element while its text changes.
        <li key={index} className="flex w-full flex-col items-center">
          {index > 0 && <Connector before={flow.steps[index - 1]} next={step} />}
          <Node
            currency={currency}
            flow={flow}
            step={step}
            index={index}
            selected={index === selected}
            numbers={numbers}
            onSelect={onSelect}
          />
        </li>
      ))}
    </ol>
  )
}

/** The line from one step to the next. After a question, only the "No" branch continues. */
const Connector = ({ before, next }: { before?: PageStep | undefined; next: PageStep }) =>
  before?.t === 'split' && next.t !== 'split' ? (
    <Fork yes={before.yes} />
  ) : (
    <span aria-hidden className="h-5 w-px bg-line-3" />
  )

const Fork = ({ yes }: { yes: string }) => (
  <div className="relative h-20 w-full text-13">
    <svg
      viewBox="0 0 400 80"
      preserveAspectRatio="none"
      fill="none"
      aria-hidden
      className="absolute inset-0 size-full stroke-line-3"
    >
      <path
        vectorEffect="non-scaling-stroke"
        d="M200 0v8q0 6-6 6h-88q-6 0-6 6v10M200 0v8q0 6 6 6h88q6 0 6 6v10M300 50v8q0 6-6 6h-88q-6 0-6 6v10"
      />
    </svg>
    <span className="absolute top-7 left-1/4 flex w-1/2 -translate-x-1/2 flex-col items-center">
      <ForkLabel>{COPY.yes}</ForkLabel>
      <span className="max-w-full truncate text-12 text-ink-3">{yes}</span>
    </span>
    <span className="absolute top-7 left-3/4 -translate-x-1/2">
      <ForkLabel>{COPY.no}</ForkLabel>
    </span>
  </div>
)

const ForkLabel = ({ children }: { children: string }) => (
  <span className="flex h-[22px] items-center rounded-pill bg-bg-2 px-2.5 text-12 font-medium text-ink-2 inset-ring inset-ring-line-3">
    {children}
  </span>
)
