import { guardKeys } from '../../../kit/layers/press-guard.tsx'
import { showFailure } from '../../../work/answers/show-result.ts'
import { READING_MS } from '../../model/constants.ts'
import { messageFiles } from '../drafts/kept-drafts.ts'
import { FOLLOWUP_COPY as COPY } from './followup-copy.ts'
import { followupWordsNow } from './followup-words.ts'
import { focusComposerOf } from './type-anywhere.ts'

/**
 * Returns whether the message box holds unsent text or files. If so, tells the operator and focuses
 * the box: the approval would not cover them, and adding them later would cost extra.
 */
export function warnOfUnsent(chatId: string) {
  const hasWords = followupWordsNow(chatId).trim() !== ''
  const hasFiles = messageFiles(chatId).store.getState().drafts.length > 0
  if (!hasWords && !hasFiles) return false
  showFailure(hasWords ? COPY.wordsFirst : COPY.fileFirst, 'ticket_unsent_first')
  focusComposerOf(chatId)
  // An impatient second Enter must not send the message either.
  guardKeys(READING_MS)
  return true
}
