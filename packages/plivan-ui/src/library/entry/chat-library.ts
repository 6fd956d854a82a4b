import { useEffect } from 'react'
import { z } from 'zod'
import { create } from 'zustand'
import { onSignOut } from '../../core/sign-out.ts'
import { getStateStore, useStateSlot } from '../../core/slots/server-state.ts'

/** The key under which the server stores whether the member wants the panel next to chats. */
const CHAT_LIBRARY_OPEN_KEY = 'library.beside-chats'
const OpenSchema = z.object({ open: z.boolean() })

interface ChatLibrary {
  open: boolean
  /** The last value from the server. A later choice in this window overrides it. */
  adopted: boolean | null
}

const CLOSED: ChatLibrary = { open: false, adopted: null }
const useChatLibrary = create<ChatLibrary>(() => CLOSED)
onSignOut(() => useChatLibrary.setState(CLOSED))

/** Whether the Library panel is open next to the chat. */
export function useChatLibraryOpen() {
  const { status, value, local } = useStateSlot('user', CHAT_LIBRARY_OPEN_KEY)
  const isAnswered = status === 'ready' && !local
  const stored = isAnswered ? (OpenSchema.safeParse(value).data?.open ?? false) : null
  useEffect(() => {
    const { adopted } = useChatLibrary.getState()
    if (stored !== null && stored !== adopted) {
      useChatLibrary.setState({ open: stored, adopted: stored })
    }
  }, [stored])
  return useChatLibrary(({ open }) => open)
}

export function showChatLibrary(open: boolean) {
  useChatLibrary.setState({ open })
  // The choice applies in this window even if the server does not save it.
  getStateStore()
    .set('user', CHAT_LIBRARY_OPEN_KEY, { open })
    .catch(() => {})
}
