import { type ActionResult, NOTHING } from '../../../core/actions/action-result.ts'
import { campaignsNow } from '../../state/campaigns-now.ts'
import { recordChange } from '../../state/write-campaigns.ts'
import { type RowWords, withoutRows, withRows } from '../list/list-changes.ts'
import { pendingNow } from '../list/publish-list.ts'
import { changeRow, dropTyped } from '../list/typed-words.ts'
import { PUBLISH_COPY } from '../publish-copy.ts'
import { askWords, claimField, dropWords, useWritings } from './ad-words.ts'
import { isWriting } from './row-words.ts'

/** Changes a field of a row on the publish list. The change is saved once typing pauses. */
export function updatePending(rowId: string, field: keyof RowWords, value: string) {
  claimField(rowId, field)
  changeRow(rowId, { [field]: value })
}

/** Removes a row from the list. Undoing this restores the row with everything typed into it. */
export function removePending(rowId: string): ActionResult {
  const row = pendingNow().find(({ id }) => id === rowId)
  const { pending, creatives } = campaignsNow()
  const at = pending.findIndex(({ id }) => id === rowId)
  const shown = creatives.filter(({ id }) => id === row?.creativeId)
  const writing = useWritings.getState().writings.get(rowId)
  dropWords(rowId)
  dropTyped(rowId)
  void recordChange(withoutRows([rowId]))
  if (!row) return NOTHING
  return {
    ok: true,
    message: PUBLISH_COPY.card.removed(row.name),
    async undo() {
      const stored = recordChange(withRows([row], shown, at))
      if (writing && isWriting(writing)) {
        askWords([row])
        for (const field of writing.typed) claimField(rowId, field)
      }
      await stored
      return { ok: true }
    },
  }
}
