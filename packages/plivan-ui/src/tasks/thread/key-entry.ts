import { type MouseEvent, useEffect } from 'react'
import { useStore } from 'zustand'
import { createStore } from 'zustand/vanilla'
import { onSignOut } from '../../core/sign-out.ts'
import { focusOpenChat } from '../entry/focus-chat.ts'
import { CHAT } from '../questions/key-rules.ts'

interface KeyEntry {
  /** The chat that was opened by keyboard, until it can take the focus. */
  chatId: string | null
  /** The link that was pressed. */
  from: Element | null
}

const NOBODY: KeyEntry = { chatId: null, from: null }
const entering = createStore(() => NOBODY)
const forget = () => entering.setState(NOBODY)
onSignOut(forget)

/**
 * Called when a link to a chat is pressed. By keyboard, the focus moves into the chat; by mouse, it
 * stays on the link.
 */
export const rememberKeyEntry = (chatId: string, { detail, currentTarget }: MouseEvent) =>
  entering.setState(detail === 0 ? { chatId, from: currentTarget } : NOBODY)

/**
 * Moves the focus into a chat that was opened by keyboard, once it has loaded, unless the focus has
 * moved elsewhere.
 */
export function useKeyEntry(chatId: string) {
  const entry = useStore(entering)
  useEffect(() => {
    if (entry.chatId !== chatId) return
    forget()
    const now = document.activeElement
    if (now === entry.from || now === document.body || now?.closest(`[${CHAT}]`)) focusOpenChat()
  }, [entry, chatId])
}
