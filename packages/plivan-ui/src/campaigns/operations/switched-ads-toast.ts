import { groupBy } from '../../lib/group-by.ts'
import { OPERATIONS_COPY } from './operations-copy.ts'
import type { FailedSwitch, SwitchOutcome, SwitchTarget } from './switch-ads.ts'

const COPY = OPERATIONS_COPY.switch

/** Reports which ads were switched. Ads that failed for the same reason are grouped. */
export function switchedAdsToast({ moved, failed }: SwitchOutcome) {
  const [first, ...others] = moved
  if (first && others.length === 0 && failed.length === 0) {
    return first.on ? COPY.on(first.name) : COPY.paused(first.name)
  }
  const on = moved.filter((target) => target.on).length
  const paused = moved.length - on
  return [
    ...(on > 0 ? [COPY.turnedOn(on)] : []),
    ...(paused > 0 ? [COPY.pausedSome(paused)] : []),
    ...(failed.length > 0 ? failedWords(failed) : [COPY.soon]),
  ].join(' · ')
}

/**
 * Describes the switches that wait for an approval. The text also identifies them, so it includes
 * those already applied: it has to stay the same when the rest is tried again.
 */
export const heldSwitchWords = ({ moved, failed }: SwitchOutcome) =>
  [...groupBy<SwitchTarget, boolean>([...moved, ...failed], ({ on }) => on)]
    .map(([on, targets]) => {
      const names = targets.map(({ name }) => name)
      return COPY.what(names, on)
    })
    .join(' · ')

const failedWords = (failed: readonly FailedSwitch[]) =>
  [...groupBy(failed, ({ on, reason }) => `${on} ${reason}`).values()].flatMap((alike) => {
    const [{ on, reason } = { on: true, reason: '' }] = alike
    const names = alike.map(({ name }) => name)
    return [COPY.failed(names, on), ...(reason ? [reason] : [])]
  })
