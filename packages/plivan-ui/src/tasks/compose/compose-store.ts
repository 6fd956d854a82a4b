import { create } from 'zustand'
import { onSignOut } from '../../core/sign-out.ts'
import type { NewChatEdit } from '../../work/start/chat-arrival.ts'
import { COMPOSE_COPY } from './box/compose-copy.ts'
import { createAttachmentDrafts } from './drafts/attachment-drafts.ts'

/** An ad that a new chat makes again for the operator's product. */
export interface Template {
  id: string
  name: string
  /** What the new chat asks for at first. */
  prompt: string
}

interface ComposeState {
  words: string
  /** The words were taken from a list of ideas. */
  fromIdea: boolean
  edit: NewChatEdit | null
  template: Template | null
  /** Where the new chat will be filed. */
  projectId: string | null
  /** Files that another page gave along are still on their way. */
  filling: boolean
  /** Grows with each wish to write. */
  focusRequest: number
  write: (words: string) => void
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

const EMPTY = { words: '', fromIdea: false, edit: null, template: null }

/** What a new chat starts with. It stays while the operator looks at other pages. */
export const useComposeStore = create<ComposeState>()((set) => ({
  ...EMPTY,
  projectId: null,
  filling: false,
  focusRequest: 0,
  write: (words) => set(({ fromIdea }) => ({ words, fromIdea: fromIdea && words.trim() !== '' })),
  takeIdea: (idea) =>
    set(({ words }) => {
      // One idea takes the place of another, but not of what the operator wrote.
      const isReplaced = !words.trim() || COMPOSE_COPY.ideas.some(({ text }) => text === words)
      return { words: isReplaced ? idea : below(words, idea), fromIdea: true }
    }),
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
  stopRecreating: () => set((state) => ({ template: null, words: ownWords(state) })),
  setProject: (projectId) => set({ projectId }),
  requestFocus: () => set(({ focusRequest }) => ({ focusRequest: focusRequest + 1 })),
  clear: () => set(EMPTY),
}))

const below = (words: string, added: string) =>
  words.trim() ? `${words.trimEnd()}\n${added}` : added

/** What the operator wrote besides the words of a template. */
const ownWords = ({ words, template }: Pick<ComposeState, 'words' | 'template'>) =>
  template && words.startsWith(template.prompt)
    ? words.slice(template.prompt.length).trimStart()
    : words

onSignOut(() => useComposeStore.setState(useComposeStore.getInitialState(), true))

/** The files beside the words, which stay as long as they do. */
export const composeFiles = createAttachmentDrafts()
onSignOut(composeFiles.reset)
