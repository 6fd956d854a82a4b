import { z } from 'zod'
import { create } from 'zustand'
import { onUserLeft } from '../../core/sign-out.ts'
import { keepUnsent } from '../../core/storage/keep-unsent.ts'
import type { NewChatEdit } from '../../work/start/chat-arrival.ts'
import { createAttachmentDrafts } from '../compose/drafts/attachment-drafts.ts'
import type { ReferenceAd } from './brand-ad-words.ts'

/** An ad that a new chat makes again for the operator's product. */
export interface Template {
  id: string
  name: string
  /** What the new chat asks for at first. */
  prompt: string
  /** A still of it. */
  poster?: string | null
  /** The server keeps it among its example ads, and takes its film along by itself. */
  example?: boolean
  /** The ad of another brand that it stands for. */
  ad?: ReferenceAd | undefined
}

interface ComposeState {
  words: string
  /** The words were taken from a list of ideas. */
  fromIdea: boolean
  /** The idea that was taken last. */
  idea: string
  edit: NewChatEdit | null
  template: Template | null
  /** Where the new chat will be filed. */
  projectId: string | null
  /** Files that another page gave along are still on their way. */
  filling: boolean
  /** Grows with each wish to write. */
  focusRequest: number
  write: (words: string) => void
  /** Takes the place of a template or of the idea before, but not of what the operator wrote. */
  takeIdea: (idea: string) => void
  /** Adds words below those that are there. */
  addWords: (words: string) => void
  startFrom: (words: string) => void
  editFrom: (edit: NewChatEdit) => void
  stopEditing: () => void
  recreate: (template: Template) => void
  stopRecreating: () => void
  setProject: (projectId: string | null) => void
  requestFocus: () => void
  /** The project stays chosen. */
  clear: () => void
}

const EMPTY = { words: '', fromIdea: false, idea: '', edit: null, template: null }

/** What a new chat starts with. It stays while the operator looks at other pages. */
export const useComposeStore = create<ComposeState>()((set) => ({
  ...EMPTY,
  projectId: null,
  filling: false,
  focusRequest: 0,
  write: (words) => set(({ fromIdea }) => ({ words, fromIdea: fromIdea && words.trim() !== '' })),
  takeIdea: (idea) =>
    set((state) => ({
      words: below(ownWords(state), idea),
      idea,
      fromIdea: true,
      template: null,
    })),
  addWords: (added) => set(({ words }) => ({ words: below(words, added) })),
  startFrom: (words) => set({ ...EMPTY, words }),
  editFrom: (edit) => set({ ...EMPTY, edit }),
  stopEditing: () => set({ edit: null }),
  recreate: (template) =>
    set((state) => ({
      ...EMPTY,
      template,
      // With a blank, since the operator goes on writing.
      words: `${template.prompt} ${ownWords(state)}`,
    })),
  stopRecreating: () => set((state) => ({ template: null, words: withoutTemplate(state) })),
  setProject: (projectId) => set({ projectId }),
  requestFocus: () => set(({ focusRequest }) => ({ focusRequest: focusRequest + 1 })),
  clear: () => set(EMPTY),
}))

const below = (words: string, added: string) =>
  words.trim() ? `${words.trimEnd()}\n${added}` : added

const withoutIdea = ({ words, idea }: Pick<ComposeState, 'words' | 'idea'>) =>
  idea && words.endsWith(idea) ? words.slice(0, -idea.length).trimEnd() : words

type Written = Pick<ComposeState, 'words' | 'template' | 'idea'>

/** What stays when another request takes the place of a template or of an idea. */
export function ownWords({ words, template, idea }: Written) {
  const own = template ? withoutPrompt(words, template.prompt) : words
  return withoutIdea({ words: own, idea })
}

/** Where nothing takes its place, a prompt that somebody has changed stays as their own words. */
const withoutTemplate = (state: Written) =>
  state.template && !state.words.includes(state.template.prompt) ? state.words : ownWords(state)

/** So many letters tell where a prompt begins and ends. */
const ENDS = 12

/** A prompt in which little was changed goes too. More than that was written by the operator. */
function withoutPrompt(words: string, prompt: string) {
  const start = Math.max(words.indexOf(prompt.slice(0, ENDS)), 0)
  const ending = prompt.slice(-ENDS)
  const last = words.indexOf(ending, start)
  const end = last + ending.length
  const isLonger = end - start > prompt.length + ENDS
  if (last < 0 || isLonger || isRewritten(prompt, words.slice(start, end))) return words
  return words.slice(0, start) + words.slice(end).trimStart()
}

/** More than two fifths of the prompt's words are gone. */
function isRewritten(prompt: string, words: string) {
  const [before, now] = [prompt.split(' '), words.split(' ')]
  return before.filter((word) => !now.includes(word)).length > before.length * 0.4
}

onUserLeft(() => useComposeStore.setState(useComposeStore.getInitialState(), true))
keepUnsent(useComposeStore, {
  name: 'new-chat',
  schema: z.string(),
  // What is to be edited or made again is not kept, and without it the words would mislead.
  written: (state) => (state.edit ? null : ownWords(state).trim() || null),
  putBack: (words) => ({ words }),
})

/** The files beside the words, which stay as long as they do. */
export const composeFiles = createAttachmentDrafts()
onUserLeft(composeFiles.reset)
