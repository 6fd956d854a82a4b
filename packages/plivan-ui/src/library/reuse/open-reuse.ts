import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { lockHolds } from '../../account/entry/plan-lock.ts'
import { useLibraryEdit, useRecreate } from './reused-item.ts'

export function openRecreate(item: LibraryItem) {
  if (!lockHolds('make', 'library_recreate')) useRecreate.getState().open(item)
}

export function openLibraryEdit(item: LibraryItem) {
  if (!lockHolds('make', 'library_edit')) useLibraryEdit.getState().open(item)
}
