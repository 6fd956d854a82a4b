import { create } from 'zustand'
import { onUserLeft } from '../../../core/sign-out.ts'
import { toast } from '../../../kit/layers/toast.tsx'
import { campaignsNow } from '../../state/campaigns-now.ts'
import { recordChange } from '../../state/write-campaigns.ts'
import { PUBLISH_COPY } from '../publish-copy.ts'
import { type RowWords, withWords } from './list-changes.ts'

/** Typing is stored once it pauses. */
const SAVE_AFTER_MS = 800

interface Typed {
  /** By the id of the row. */
  words: ReadonlyMap<string, RowWords>
}

/** What was just typed into the publish list and is not on its way to the server yet. */
export const useTypedWords = create<Typed>(() => ({ words: new Map() }))

/** The rows that this window has taken off the list. Nobody misses their words. */
const takenOff = new Set<string>()

let pause: ReturnType<typeof setTimeout> | undefined

export function changeRow(rowId: string, words: RowWords) {
  useTypedWords.setState(({ words: typed }) => ({
    words: new Map(typed).set(rowId, { ...typed.get(rowId), ...words }),
  }))
  clearTimeout(pause)
  pause = setTimeout(() => void saveTypedWords(), SAVE_AFTER_MS)
}

/** Never fails: what cannot be stored now goes out with the next change. */
export async function saveTypedWords() {
  clearTimeout(pause)
  const { words } = useTypedWords.getState()
  if (words.size === 0) return
  useTypedWords.setState({ words: new Map() })
  await recordChange(withWords(({ id }) => words.get(id)))
  const { data, pending } = campaignsNow()
  const isLost = (rowId: string) => !takenOff.has(rowId) && !pending.some(({ id }) => id === rowId)
  // After a sign-out nothing is known of the list.
  if (data && [...words.keys()].some(isLost)) {
    toast.warning(PUBLISH_COPY.section.wordsLost, { source: 'ad_words' })
  }
}

export function dropTyped(rowId: string) {
  takenOff.add(rowId)
  useTypedWords.setState(({ words }) => ({
    words: new Map([...words].filter(([id]) => id !== rowId)),
  }))
}

onUserLeft(() => {
  clearTimeout(pause)
  takenOff.clear()
  useTypedWords.setState({ words: new Map() })
})
