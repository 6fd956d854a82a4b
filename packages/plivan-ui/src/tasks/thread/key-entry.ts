import { type MouseEvent, useEffect } from 'react'
import { useStore } from 'zustand'
import { createStore } from 'zustand/vanilla'
import { onSignOut } from '../../core/sign-out.ts'
import { focusOpenChat } from '../entry/focus-chat.ts'
import { CHAT } from '../questions/key-rules.ts'

interface KeyEntry {
  /** The chat that a key press has opened, until it is there to take the focus. */
  chatId: string | null
  /** The link that was pressed. */
  from: Element | null
}

const NOBODY: KeyEntry = { chatId: null, from: null }
const entering = createStore(() => NOBODY)
const forget = () => entering.setState(NOBODY)
onSignOut(forget)

/** For a press on a link to a chat: a key leads the focus into it, the mouse leaves it on the link. */
export const followPress = (chatId: string, { detail, currentTarget }: MouseEvent) =>
  entering.setState(detail === 0 ? { chatId, from: currentTarget } : NOBODY)

/** Lets a chat that is read take the focus of whoever opened it by key, unless that moved on. */
export function useKeyEntry(chatId: string) {
  const entry = useStore(entering)
  useEffect(() => {
    if (entry.chatId !== chatId) return
    forget()
    const now = document.activeElement
    if (now === entry.from || now === document.body || now?.closest(`[${CHAT}]`)) focusOpenChat()
  }, [entry, chatId])
}
