import { create } from 'zustand'
import { onUserLeft } from '../../../core/sign-out.ts'

/** What is written in the chats and not sent yet, by ticket. Looking at another page keeps it. */
const useWords = create<Readonly<Record<string, string>>>(() => ({}))
onUserLeft(() => useWords.setState({}, true))

export const useFollowupWords = (ticketId: string) => useWords((words) => words[ticketId] ?? '')
export const followupWordsNow = (ticketId: string) => useWords.getState()[ticketId] ?? ''
export const writeFollowup = (ticketId: string, words: string) =>
  useWords.setState({ [ticketId]: words })

/** Gives back words that were not sent. What was written since stays below them. */
export const handBack = (ticketId: string, words: string) =>
  writeFollowup(ticketId, [words, followupWordsNow(ticketId)].filter(Boolean).join('\n'))
