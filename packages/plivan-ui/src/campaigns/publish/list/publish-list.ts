import { derive } from '../../../core/adapters/derive.ts'
import { getStateStore } from '../../../core/slots/server-state.ts'
import { campaignsNow, campaignsSource } from '../../state/campaigns-now.ts'
import type { PendingEntry } from '../../state/campaigns-state.ts'
import { reuseList } from '../../state/reuse-records.ts'
import { outcomeOf, useUnsavedOps } from '../sending/batches.ts'
import { useTypedWords } from './typed-words.ts'

let former: readonly PendingEntry[] = []

/** What waits to be published in all ad sets, with everything that was typed so far. */
export const publishListSource = derive(
  [campaignsSource, getStateStore(), useUnsavedOps, useTypedWords],
  () => {
    const { words: typed } = useTypedWords.getState()
    const rows = campaignsNow()
      // A window that closed right after publishing had no time to take the row off the list.
      .pending.filter(({ id, adsetId }) => outcomeOf(adsetId, id)?.status !== 'done')
      .map((row) => {
        const words = typed.get(row.id)
        // Other rows keep their identity, so that their cards are not rendered again at each
        // keystroke.
        return words ? { ...row, ...words } : row
      })
    return (former = reuseList(former, rows))
  },
)

/** The newest list, for code outside of components. */
export const pendingNow = () => publishListSource.getSnapshot()

/** The newest list of one ad set. */
export const pendingOf = (adSetId: string) =>
  pendingNow().filter(({ adsetId }) => adsetId === adSetId)
