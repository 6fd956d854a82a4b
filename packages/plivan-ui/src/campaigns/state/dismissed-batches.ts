import { z } from 'zod'
import { toStored } from '../../core/slots/stored-value.ts'
import { uniqueBy, itemsOf, requiredText, text } from './stored-values.ts'

const DISMISSED_MAX = 50

const DismissedSchema = z.object({ batchId: requiredText, at: text() })

/** A batch that the member has cleared. */
export type DismissedBatch = z.infer<typeof DismissedSchema>

const oncePerBatch = (marks: readonly DismissedBatch[]) => uniqueBy(marks, ({ batchId }) => batchId)

export const parseDismissed = (value: unknown) => oncePerBatch(itemsOf(value, DismissedSchema))

/** Adds newly cleared batches to the stored ones, and drops those that no longer exist. */
export function dismissedWithin(
  made: readonly DismissedBatch[],
  stored: readonly DismissedBatch[],
  batches?: ReadonlySet<string>,
) {
  const left = batches ? stored.filter(({ batchId }) => batches.has(batchId)) : stored
  return toStored({ items: oncePerBatch([...made, ...left]).slice(0, DISMISSED_MAX) })
}
