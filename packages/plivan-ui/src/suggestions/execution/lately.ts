import { DAY } from '../../lib/times.ts'
import type { DoneLogEntry } from '../marks/done-log.ts'
import { storedDoneLogNow } from './slots.ts'

/** What was changed for proposals within a day, whether or not it was taken back. */
export const changedLately = (isMeant: (entry: DoneLogEntry) => boolean = () => true) =>
  storedDoneLogNow().log.flatMap((entry) =>
    entry.change && Date.now() - Date.parse(entry.at ?? '') < DAY && isMeant(entry)
      ? entry.change.steps.map((step) => ({ ...step, by: entry.by }))
      : [],
  )

export const turnedOnLately = (isMeant?: (entry: DoneLogEntry) => boolean): ReadonlySet<string> =>
  new Set(
    changedLately(isMeant).flatMap((step) => ('to' in step && step.to === 'active' ? step.id : [])),
  )
