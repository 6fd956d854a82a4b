import { useEffect } from 'react'
import { z } from 'zod'
import { create } from 'zustand'
import { onSignOut } from '../../core/sign-out.ts'
import { getStateStore, useStateSlot } from '../../core/slots/server-state.ts'

/** Where the server keeps whether the member wants the panel beside the chats. */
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

/** Whether the Library is open beside the chat. */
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
  // The choice holds in this window even if the server does not save it.
  getStateStore()
    .set('user', CHAT_LIBRARY_OPEN_KEY, { open })
    .catch(() => {})
}
