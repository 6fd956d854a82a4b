import { z } from 'zod'
import { create } from 'zustand'
import { onUserLeft } from '../../core/sign-out.ts'
import { keepUnsent } from '../../core/storage/keep-unsent.ts'
import type { NewChatEdit } from '../../work/start/chat-arrival.ts'
import { createAttachmentDrafts } from '../compose/drafts/attachment-drafts.ts'
import type { ReferenceAd } from './brand-ad-words.ts'

/** An ad that a new chat remakes for the operator's product. */
export interface Template {
  id: string
  name: string
  /** The request that is put into the message box. */
  prompt: string
  /** The address of a still of the ad. */
  poster?: string | null
  /** Whether the ad is one of the server's own examples, so that its film needs no upload. */
  example?: boolean
  /** Set if the template is the ad of another brand. */
  ad?: ReferenceAd | undefined
}

interface ComposeState {
  words: string
  /** Whether the text came from a list of ideas. */
  fromIdea: boolean
  /** The idea that was inserted last. */
  idea: string
  edit: NewChatEdit | null
  template: Template | null
  /** The project in which the new chat will be filed, or null. */
  projectId: string | null
  /** Whether files from another page or a template are still being loaded. */
  filling: boolean
  /** Increases whenever something asks the operator to write. */
  focusRequest: number
  write: (words: string) => void
  /** Replaces a template or the previous idea, but keeps what the operator wrote. */
  takeIdea: (idea: string) => void
  /** Adds text below the existing one. */
  addWords: (words: string) => void
  startFrom: (words: string) => void
  editFrom: (edit: NewChatEdit) => void
  stopEditing: () => void
  recreate: (template: Template) => void
  stopRecreating: () => void
  setProject: (projectId: string | null) => void
  requestFocus: () => void
  /** Empties the box. The project stays chosen. */
  clear: () => void
}

const EMPTY = { words: '', fromIdea: false, idea: '', edit: null, template: null }

/** The content of the message box for a new chat, kept while the operator looks at other pages. */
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
      // Adds a space after the prompt, so that the operator can continue writing.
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

/** The operator's own text, which stays when a template or an idea is replaced. */
export function ownWords({ words, template, idea }: Written) {
  const own = template ? withoutPrompt(words, template.prompt) : words
  return withoutIdea({ words: own, idea })
}

/**
 * Removes the template's prompt, unless the operator has changed it: then it stays as their own
 * text.
 */
const withoutTemplate = (state: Written) =>
  state.template && !state.words.includes(state.template.prompt) ? state.words : ownWords(state)

/** How many characters identify the beginning and the end of a prompt. */
const ENDS = 12

/**
 * Removes the prompt, even if the operator has changed a little of it. A prompt that was largely
 * rewritten counts as the operator's own text.
 */
function withoutPrompt(words: string, prompt: string) {
  const start = Math.max(words.indexOf(prompt.slice(0, ENDS)), 0)
  const ending = prompt.slice(-ENDS)
  const last = words.indexOf(ending, start)
  const end = last + ending.length
  const isLonger = end - start > prompt.length + ENDS
  if (last < 0 || isLonger || isRewritten(prompt, words.slice(start, end))) return words
  return words.slice(0, start) + words.slice(end).trimStart()
}

/** Whether more than two fifths of the prompt's words are gone. */
function isRewritten(prompt: string, words: string) {
  const [before, now] = [prompt.split(' '), words.split(' ')]
  return before.filter((word) => !now.includes(word)).length > before.length * 0.4
}

onUserLeft(() => useComposeStore.setState(useComposeStore.getInitialState(), true))
keepUnsent(useComposeStore, {
  name: 'new-chat',
  schema: z.string(),
  // Edits and templates are not kept, and their text would be misleading without them.
  written: (state) => (state.edit ? null : ownWords(state).trim() || null),
  putBack: (words) => ({ words }),
})

/** The files of the new chat, kept as long as its text. */
export const composeFiles = createAttachmentDrafts()
onUserLeft(composeFiles.reset)
