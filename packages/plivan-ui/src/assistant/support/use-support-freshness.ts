import { useEffect, useRef } from 'react'
import { useLocation, useNavigate } from 'react-router'
import { useReadOnReturn } from '../../core/reads/use-read-on-return.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import { SUPPORT_DOOR, openSupportConversation } from './open-conversation.ts'
import { refreshSupport } from './refresh-support.tsx'
import { loadSupport, supportAvailable, useSupportStore } from './support-store.ts'

/** Polling intervals: while the open conversation awaits an answer, and otherwise. */
const SUPPORT_WATCH_MS = 10_000
const SUPPORT_REFRESH_MS = 60_000

/** The address parameter that holds a conversation's id, as in the link of a mail. */
const SUPPORT_LINK_PARAM = 'support'

/** Keeps the conversations with our team up to date while an operator is signed in. */
export function useSupportFreshness() {
  const signedIn = usePlivan(({ sessionStatus }) => sessionStatus === 'signed-in')
  const status = useSupportStore((state) => state.status)
  const available = useSupportStore(supportAvailable)
  const isOpen = useUiStore(({ support }) => support !== null)
  const watching = useIsAwaitingAnswer()
  useReadOnReturn(comeBack)
  useEffect(() => {
    // A restored window does not always get the focus.
    const onSight = () => !document.hidden && signedIn && comeBack()
    document.addEventListener('visibilitychange', onSight)
    return () => document.removeEventListener('visibilitychange', onSight)
  }, [signedIn])

  useEffect(() => {
    if (signedIn && status === 'idle') void loadSupport()
  }, [signedIn, status])

  useEffect(() => {
    if (signedIn && isOpen) void refreshSupport()
  }, [signedIn, isOpen])

  useEffect(() => {
    if (!signedIn || !available) return
    const timer = setInterval(
      () => {
        if (!document.hidden && navigator.onLine) void refreshSupport()
      },
      watching ? SUPPORT_WATCH_MS : SUPPORT_REFRESH_MS,
    )
    return () => clearInterval(timer)
  }, [signedIn, available, watching])

  useLinkedConversation(signedIn && (status === 'ready' || status === 'error'))
}

function comeBack() {
  const state = useSupportStore.getState()
  if (supportAvailable(state) || state.status === 'error') void refreshSupport()
}

/** Whether the operator has a conversation open that waits for an answer. */
function useIsAwaitingAnswer() {
  const openId = useUiStore(({ support }) =>
    support?.view === 'thread' ? support.conversationId : null,
  )
  return useSupportStore(({ conversations }) =>
    conversations.some(({ id, status }) => id === openId && status === 'waiting'),
  )
}

/** Opens the conversation that the address names, as soon as the conversations are read. */
function useLinkedConversation(isRead: boolean) {
  const { pathname, search, hash, state } = useLocation()
  const navigate = useNavigate()
  const wanted = useRef<string | null>(null)

  useEffect(() => {
    const query = new URLSearchParams(search)
    const id = query.get(SUPPORT_LINK_PARAM)
    if (id !== null) {
      wanted.current = id
      query.delete(SUPPORT_LINK_PARAM)
      void navigate({ pathname, search: query.toString(), hash }, { replace: true, state })
    }
    if (!isRead || wanted.current === null) return
    const link = wanted.current
    wanted.current = null
    const { conversations } = useSupportStore.getState()
    if (conversations.some((one) => one.id === link)) openSupportConversation(link, 'link')
    else useUiStore.getState().openSupport(SUPPORT_DOOR)
  }, [isRead, pathname, search, hash, state, navigate])
}
