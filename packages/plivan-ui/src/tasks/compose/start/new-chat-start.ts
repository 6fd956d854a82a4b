import { api } from '../../../core/api/api.ts'
import { showFailure } from '../../../work/answers/show-result.ts'
import {
  clearsBox,
  readNewChatEdit,
  readStartFiles,
  readStartWords,
  type StartFile,
} from '../../../work/start/chat-arrival.ts'
import { composeFiles, useComposeStore } from '../../entry/compose-store.ts'
import { fillRequest } from '../../entry/recreate-template.ts'
import { COMPOSE_COPY } from '../box/compose-copy.ts'
import { isProductDraft, requestFileSource, requestProductSource } from '../drafts/draft-source.ts'
import { beginFilling, endFilling } from './filling.ts'
import { composedNow, offerRestore } from './start-chat.ts'

/** Fills the message box with what another page has passed on. */
export function startNewChat(state: unknown) {
  const box = useComposeStore.getState()
  const edit = readNewChatEdit(state)
  const words = readStartWords(state)
  const files = readStartFiles(state)
  box.requestFocus()
  if (!clearsBox(state)) {
    if (words) {
      // The text asks for something new, not for a change.
      box.stopEditing()
      fillRequest(words)
    }
    if (files.length > 0) void attachAll(files, requestFileSource())
    return
  }
  const before = composedNow()
  composeFiles.reset()
  if (edit) box.editFrom(edit)
  else box.startFrom(words)
  void attachAll(files)
  offerRestore(before)
}

async function attachAll(files: readonly StartFile[], source: string | null = null) {
  const wanted = beginFilling()
  const hasProduct = composeFiles.store.getState().drafts.some(isProductDraft)
  const product = hasProduct ? undefined : files.find(({ slot }) => slot)
  let missed = 0
  for (const file of files) {
    const isThere = await attach(file, file === product ? requestProductSource() : source, wanted)
    if (!wanted()) return
    if (!isThere) missed += 1
  }
  endFilling()
  if (missed > 0) {
    showFailure(COMPOSE_COPY.startFilesFailed(missed), 'tasks_start_files_attach')
  }
}

async function attach(
  { ticketId, key, url, name, role }: StartFile,
  source: string | null,
  wanted: () => boolean,
) {
  if (url) return composeFiles.attachReference(url, { name, role, source, wanted })
  if (!key || !ticketId) return false
  try {
    const stored = await api.tickets.attachmentUpload(ticketId, key)
    if (wanted()) composeFiles.adopt([stored], { role, source })
    return true
  } catch {
    // A single message tells the operator how many files are missing.
    return false
  }
}
