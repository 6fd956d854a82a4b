import { recordChange } from '../../state/write-campaigns.ts'
import { type RowWords, withoutRows } from '../list/list-changes.ts'
import { changeRow, dropTyped } from '../list/typed-words.ts'
import { claimField, dropWords } from './ad-words.ts'

/** Changes what a row of the publish list says. It is stored once the typing pauses. */
export function updatePending(rowId: string, field: keyof RowWords, value: string) {
  claimField(rowId, field)
  changeRow(rowId, { [field]: value })
}

export function removePending(rowId: string) {
  dropWords(rowId)
  dropTyped(rowId)
  void recordChange(withoutRows([rowId]))
}
