import { api } from '../../../core/api/api.ts'
import { showFailure } from '../../../work/answers/show-result.ts'
import {
  readNewChatEdit,
  readStartFiles,
  readsKeptChat,
  readStartWords,
  type StartFile,
} from '../../../work/start/chat-arrival.ts'
import { composeFiles, useComposeStore } from '../../entry/compose-store.ts'
import { COMPOSE_COPY } from '../box/compose-copy.ts'
import { productUploadSource } from '../drafts/draft-source.ts'
import { beginFilling, endFilling } from './filling.ts'

/** Empties the message box and fills it with what another page gave along, unless it is to stay. */
export function startNewChat(state: unknown) {
  const { editFrom, startFrom, requestFocus } = useComposeStore.getState()
  if (readsKeptChat(state)) return requestFocus()
  const edit = readNewChatEdit(state)
  composeFiles.reset()
  if (edit) editFrom(edit)
  else startFrom(readStartWords(state))
  requestFocus()
  void attachAll(readStartFiles(state))
}

async function attachAll(files: readonly StartFile[]) {
  const wanted = beginFilling()
  const product = files.find(({ slot }) => slot)
  let missed = 0
  for (const file of files) {
    const isThere = await attach(file, file === product, wanted)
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
  isProduct: boolean,
  wanted: () => boolean,
) {
  const source = isProduct ? productUploadSource() : null
  if (url) return composeFiles.attachReference(url, { name, role, source, wanted })
  if (!key) return false
  try {
    const stored = await api.tickets.attachmentUpload(ticketId, key)
    if (wanted()) composeFiles.adopt([stored], { role, source })
    return true
  } catch {
    // The operator is told once, with the number of all that are missing.
    return false
  }
}
