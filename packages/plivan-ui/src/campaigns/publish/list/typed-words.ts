import { z } from 'zod'
import { create } from 'zustand'
import { onUserLeft } from '../../../core/sign-out.ts'
import { keepUnsent } from '../../../core/storage/keep-unsent.ts'
import { readingTime, toast, UNDO_MS } from '../../../kit/layers/toast.tsx'
import { campaignsNow } from '../../state/campaigns-now.ts'
import type { PendingEntry } from '../../state/campaigns-state.ts'
import { recordChange, useUnsavedChanges } from '../../state/write-campaigns.ts'
import { PUBLISH_COPY } from '../publish-copy.ts'
import { AD_COPY_FIELDS } from '../words/row-words.ts'
import { type RowWords, withWords } from './list-changes.ts'

/** How long typing has to pause before the text is saved. */
const SAVE_AFTER_MS = 800

type WordsByRow = ReadonlyMap<string, RowWords>

interface Typed {
  /** Edits that are not on their way to the server yet. */
  words: WordsByRow
  /**
   * All edits that the server has not saved yet, including those on their way. The window may close
   * before they arrive.
   */
  unstored: WordsByRow
}

/** What the operator has typed into the publish list. */
export const useTypedWords = create<Typed>(() => ({ words: new Map(), unstored: new Map() }))

/** The rows that this window has removed from the list. Edits to them are not reported as lost. */
const takenOff = new Set<string>()

/**
 * Every text that this window has seen in a row's fields. If an edit replaces a text that is not
 * among them, a colleague wrote that text.
 */
const seenWords = new Map<string, ReadonlySet<string | undefined>>()
const remember = (rowId: string, row: RowWords) =>
  seenWords.set(rowId, new Set([...(seenWords.get(rowId) ?? []), ...Object.values(row)]))

let pause: ReturnType<typeof setTimeout> | undefined
// Also saves edits that were still unsaved when the window last closed.
useTypedWords.subscribe(({ words }, before) => {
  if (words === before.words) return
  clearTimeout(pause)
  if (words.size > 0) pause = setTimeout(() => void saveTypedWords(), SAVE_AFTER_MS)
})
useUnsavedChanges.subscribe(({ changes }) => {
  // Everything that was on its way has been saved.
  if (changes.length === 0) useTypedWords.setState(({ words }) => ({ unstored: words }))
})
keepUnsent(useTypedWords, {
  name: 'ad-words',
  schema: z.record(z.string(), z.record(z.string(), z.string())),
  written: ({ unstored }) => (unstored.size > 0 ? Object.fromEntries(unstored) : null),
  putBack(kept) {
    const words = new Map(Object.entries(kept))
    return { words, unstored: words }
  },
})

export function changeRow(rowId: string, words: RowWords) {
  const row = campaignsNow().pending.find(({ id }) => id === rowId)
  // Once the operator has typed into a row, its fields no longer show what the server has stored.
  if (row && !useTypedWords.getState().words.has(rowId)) remember(rowId, row)
  const withThem = (typed: WordsByRow) =>
    new Map(typed).set(rowId, { ...typed.get(rowId), ...words })
  useTypedWords.setState((typed) => ({
    words: withThem(typed.words),
    unstored: withThem(typed.unstored),
  }))
}

/** Never rejects: edits that cannot be saved now are sent with the next change. */
export async function saveTypedWords() {
  const { words } = useTypedWords.getState()
  if (words.size === 0) return
  for (const [rowId, typed] of words) if (seenWords.has(rowId)) remember(rowId, typed)
  useTypedWords.setState({ words: new Map() })
  const replaced = new Map<string, RowWords>()
  await recordChange(
    withWords((held) => {
      const typed = words.get(held.id)
      if (typed) replaced.set(held.id, { ...replaced.get(held.id), ...colleagueWords(held, typed) })
      return typed
    }),
  )
  for (const [rowId, theirs] of replaced) offerColleagueWords(rowId, theirs)
  const { data, pending } = campaignsNow()
  const isLost = (rowId: string) => !takenOff.has(rowId) && !pending.some(({ id }) => id === rowId)
  // After a sign-out the list is unknown, so no edits are reported as lost.
  if (data && [...words.keys()].some(isLost)) {
    toast.warning(PUBLISH_COPY.section.wordsLost, { source: 'ad_words' })
  }
}

/** Returns what a colleague has written into fields that were also edited here. */
function colleagueWords(held: PendingEntry, typed: RowWords): RowWords {
  const said = seenWords.get(held.id)
  const fields = ([...AD_COPY_FIELDS, 'link'] as const).filter(
    (field) => typed[field] !== undefined && held[field] && said?.has(held[field]) === false,
  )
  return Object.fromEntries(fields.map((field) => [field, held[field]]))
}

function offerColleagueWords(rowId: string, theirs: RowWords) {
  const words = Object.values(theirs).join('\n')
  if (!words) return
  toast.warning(PUBLISH_COPY.section.replaced, {
    source: 'ad_words',
    description: words,
    duration: UNDO_MS + readingTime(words),
    action: { label: PUBLISH_COPY.section.useTheirs, onClick: () => changeRow(rowId, theirs) },
  })
}

export function dropTyped(rowId: string) {
  takenOff.add(rowId)
  const without = (typed: WordsByRow) => new Map([...typed].filter(([id]) => id !== rowId))
  useTypedWords.setState(({ words, unstored }) => ({
    words: without(words),
    unstored: without(unstored),
  }))
}

onUserLeft(() => {
  takenOff.clear()
  seenWords.clear()
  useTypedWords.setState(useTypedWords.getInitialState())
})
