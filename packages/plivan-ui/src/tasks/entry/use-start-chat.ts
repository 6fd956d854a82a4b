import { useLayoutEffect, useRef } from 'react'
import { useNavigate } from 'react-router'
import { lockHolds } from '../../account/entry/plan-lock.ts'
import { createOneAtATime } from '../../core/actions/one-at-a-time.ts'
import { ROUTES } from '../../core/routes.ts'
import { pageAt } from '../../frame/pages.ts'
import { useWindowOpenCheck } from '../../kit/layers/window-open.tsx'
import { useMountedRef } from '../../kit/watch/mounted-ref.ts'
import { type TaskSource, taskSourceState } from '../../work/start/task-source.ts'
import { warnOfMissingFile } from '../compose/drafts/warn-of-missing-file.ts'
import { canSend, composedNow, startChat, moveTypedWords } from '../compose/start/start-chat.ts'
import { useComposeStore } from './compose-store.ts'
import { showOwnChats } from './own-chats.ts'

const { run, useIsRunning } = createOneAtATime()
const NEW_CHAT = 'new chat'

interface StartChatOptions {
  /** The place of the message box, as named in product events. */
  surface: string
  source?: TaskSource
  /** The project in which the chat is filed, whatever the operator chose elsewhere. */
  projectId?: string | undefined
}

/** Sends the content of the message box as a new chat, and opens it. */
export function useStartChat({ surface, source = 'tasks_list', projectId }: StartChatOptions) {
  const navigate = useNavigate()
  const isShown = useMountedRef()
  const isCovered = useWindowOpenCheck()
  const opened = useRef<string>(null)
  useLayoutEffect(
    () => () => {
      if (opened.current) moveTypedWords(opened.current)
    },
    [],
  )

  async function send() {
    const composed = composedNow()
    if (warnOfMissingFile(composed.drafts) || !canSend(composed) || lockHolds('ad', surface)) return
    // If this fails, the page itself shows the error.
    const page = pageAt(ROUTES.tasks)
      ?.part.load()
      .catch(() => {})
    const card = await run(NEW_CHAT, () =>
      startChat({ ...composed, ...(projectId && { projectId }) }, surface),
    )
    if (!card || !('id' in card) || !isShown.current) return
    // A colleague's list would show neither the chat nor its jobs.
    showOwnChats()
    // Does not interrupt an operator who has opened a dialog or is writing the next request. The
    // chat is in the list.
    const isBusyHere = isCovered() || useComposeStore.getState().words.trim() !== ''
    if (isBusyHere) return
    opened.current = card.id
    // Until the next page can be rendered, this one keeps receiving what is typed.
    await page
    if (isShown.current) void navigate(ROUTES.task(card.id), { state: taskSourceState(source) })
  }

  return { send, sending: useIsRunning(NEW_CHAT) }
}
