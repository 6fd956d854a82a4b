import { serverTime } from '../../core/transport/server-clock.ts'
import { DAY } from '../../lib/times.ts'
import { stepsOf } from '../engine/change.ts'
import type { DoneLogEntry } from '../marks/done-log.ts'
import { storedDoneLogNow } from './slots.ts'

/** The steps made for proposals within the last day, including those that were undone. */
export const recentSteps = (isMeant: (entry: DoneLogEntry) => boolean = () => true) =>
  storedDoneLogNow().log.flatMap((entry) =>
    entry.change && serverTime() - Date.parse(entry.at ?? '') < DAY && isMeant(entry)
      ? stepsOf(entry.change)
      : [],
  )

export const recentlyTurnedOn = (isMeant?: (entry: DoneLogEntry) => boolean): ReadonlySet<string> =>
  new Set(
    recentSteps(isMeant).flatMap((step) =>
      step.kind === 'status' && step.to === 'active' ? step.id : [],
    ),
  )
