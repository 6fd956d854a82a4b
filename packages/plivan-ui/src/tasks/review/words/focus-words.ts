import type { Variant } from '@plivan/contract/records/variant.ts'
import {
  setPinDraft,
  setTaskEdit,
  type UnseenResult,
} from '../../../work/record/task-mock-store.ts'
import { CHAT } from '../../questions/key-rules.ts'
import type { Point } from '../notes/pressed-point.ts'

/** Lets the next words from the chat's message box say what should change in a result that waits. */
export function askForChange(chatId: string, { id, ticketId }: Variant) {
  setTaskEdit({ kind: 'review', ticketId, variantId: id })
  focusMessageBox(chatId)
}

/** The same for a finished result, which the Library holds under `assetId`. */
export function askForNewVersion(
  chatId: string,
  { id, ticketId }: Pick<Variant, 'id' | 'ticketId'>,
  assetId: string,
  unseen?: UnseenResult,
) {
  setTaskEdit({ kind: 'finished', ticketId, variantId: id, assetId, ...(unseen && { unseen }) })
  focusMessageBox(chatId)
}

/** Sets a pin whose note the message box takes. */
export function pointAt(chatId: string, { id, ticketId }: Variant, { x, y }: Point) {
  setPinDraft({ ticketId, variantId: id, x, y })
  focusMessageBox(chatId)
}

export function focusMessageBox(chatId: string) {
  const chat = document.querySelector(`[${CHAT}="${CSS.escape(chatId)}"]`)
  chat?.querySelector<HTMLElement>('[data-slot=followup-composer] textarea')?.focus()
}
