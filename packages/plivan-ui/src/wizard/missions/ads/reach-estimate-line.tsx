import type { ReachEstimate } from '@plivan/contract/records/meta-account.ts'
import { Icon } from '../../../kit/look/icon.tsx'
import { Spinner } from '../../../kit/progress/spinner.tsx'
import { cn } from '../../../lib/cn.ts'
import { Estimate } from '../frame/estimate.tsx'
import type { CreativeCost } from '../frame/mission-creatives.ts'
import { missionsCopy } from '../missions-copy.ts'
import { reachLine } from './reach-words.ts'
import type { EstimateState } from './use-reach-estimate.ts'

const COPY = missionsCopy.ads

interface ReachEstimateLineProps {
  state: EstimateState
  /** The cost per purchase of the chosen creative so far. */
  cost: CreativeCost | null
}

/** The line keeps its height whether or not an estimate is known. */
export function ReachEstimateLine({ state, cost }: ReachEstimateLineProps) {
  const isLoading = state.status === 'loading'
  const estimate = state.status === 'ready' ? state.estimate : isLoading ? state.before : undefined
  return (
    <Estimate
      role="status"
      aria-busy={isLoading}
      icon={isLoading ? <Spinner /> : <Icon name="users" size={20} />}
      className="min-h-15"
    >
      {estimate ? (
        <Words estimate={estimate} cost={cost} isOld={isLoading} />
      ) : (
        <p className="text-13 text-ink-3">
          {state.status === 'error' ? COPY.reachFailed(state.error) : isLoading && COPY.estimating}
        </p>
      )}
    </Estimate>
  )
}

interface WordsProps {
  estimate: ReachEstimate
  cost: CreativeCost | null
  /** True while a newer estimate is loading. */
  isOld: boolean
}

function Words({ estimate, cost, isOld }: WordsProps) {
  const { people, text, cost: sold } = reachLine(estimate, cost)
  return (
    <>
      <p className={cn('text-14 transition-opacity duration-micro', isOld && 'opacity-40')}>
        {people && <strong className="font-semibold">{people}</strong>} {text}
      </p>
      {sold && <p className="text-13 text-ink-3">{sold}</p>}
    </>
  )
}
