import { derive } from '../../../core/adapters/derive.ts'
import { getStateStore } from '../../../core/slots/server-state.ts'
import { campaignsNow, campaignsSource } from '../../state/campaigns-now.ts'
import type { PendingEntry } from '../../state/campaigns-state.ts'
import { reuseList } from '../../state/reuse-records.ts'
import { outcomeOf, useUnsavedOps } from '../sending/batches.ts'
import { useTypedWords } from './typed-words.ts'

let former: readonly PendingEntry[] = []

/** The publish lists of all ad sets, including everything typed so far. */
export const publishListSource = derive(
  [campaignsSource, getStateStore(), useUnsavedOps, useTypedWords],
  () => {
    const { words: typed } = useTypedWords.getState()
    const rows = campaignsNow()
      // Hides published rows that are still on the list because their window closed before it could
      // remove them.
      .pending.filter(({ id, adsetId }) => outcomeOf(adsetId, id)?.status !== 'done')
      .map((row) => {
        const words = typed.get(row.id)
        // Other rows keep their identity, so that their cards do not rerender on each keystroke.
        return words ? { ...row, ...words } : row
      })
    return (former = reuseList(former, rows))
  },
)

/** Returns the current list, for code outside of components. */
export const pendingNow = () => publishListSource.getSnapshot()

/** Returns the current list of one ad set. */
export const pendingOf = (adSetId: string) =>
  pendingNow().filter(({ adsetId }) => adsetId === adSetId)
