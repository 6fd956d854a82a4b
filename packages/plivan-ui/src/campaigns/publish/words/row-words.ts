import type { AdWordsAnswer } from '@plivan/contract/records/ad-words.ts'
import type { PendingEntry } from '../../state/campaigns-state.ts'
import type { RowWords } from '../list/list-changes.ts'

/** The fields that the service fills for a new ad without being asked. */
const AD_WORD_FIELDS = ['name', 'headline', 'text'] as const
export const AD_COPY_FIELDS = [...AD_WORD_FIELDS, 'description'] as const
export type WordField = (typeof AD_COPY_FIELDS)[number]

type Lines = Partial<Record<WordField, readonly string[]>>

/** The service's progress with the ad copy of one row. */
export interface WordsState {
  status: 'queued' | 'loading' | 'ready' | 'failed'
  /**
   * Fields that the operator has typed into since the request. The service does not overwrite them.
   */
  typed: readonly WordField[]
  /** The content of the fields when the ad copy was requested. */
  start: Readonly<Record<WordField, string>>
  answer: AdWordsAnswer | null
  /** Newer lines for single fields, which replace those in the answer. */
  lists: Lines
  /** Lines that were offered before, oldest first. */
  past: readonly string[]
  /** The field for which more lines are being written. */
  more: WordField | null
  moreFailed: WordField | null
  /** By line: the angle from which it was written. */
  angles: ReadonlyMap<string, string>
}

export const wordOf = (row: RowWords, field: WordField) => row[field] ?? ''

/** If `fill` is false, the answer only provides ideas and changes nothing. */
export const freshRowWords = (row: PendingEntry, fill: boolean): WordsState => ({
  status: 'queued',
  typed: fill ? [] : AD_WORD_FIELDS,
  start: {
    name: row.name,
    headline: row.headline,
    text: row.text,
    // Descriptions are never copied from another ad. One that is already there was typed by the
    // operator, and comparing it with an empty text keeps it.
    description: '',
  },
  answer: null,
  lists: {},
  past: [],
  more: null,
  moreFailed: null,
  angles: new Map(),
})

export const isWriting = ({ status }: WordsState) => status === 'queued' || status === 'loading'

/** Whether the service will still fill this field. */
export const waitsForWords = (writing: WordsState | undefined, field: WordField) =>
  writing !== undefined &&
  isWriting(writing) &&
  AD_WORD_FIELDS.some((written) => written === field) &&
  !writing.typed.includes(field)

const answerLinesOf = (answer: AdWordsAnswer | null): Lines =>
  answer
    ? {
        name: answer.names,
        headline: answer.headlines,
        text: answer.texts,
        description: answer.descriptions,
      }
    : {}

/** Returns the lines that a field currently offers. */
export const offeredLinesOf = ({ lists, answer }: WordsState, field: WordField) =>
  lists[field] ?? answerLinesOf(answer)[field] ?? []

/**
 * Returns what the answer changes in a row: only fields whose content has not changed since the
 * request.
 */
export function filledRow(
  row: PendingEntry,
  { typed, start }: WordsState,
  answer: AdWordsAnswer,
  others: readonly RowWords[],
): RowWords {
  if (AD_WORD_FIELDS.every((field) => typed.includes(field))) return {}
  const filled: RowWords = {}
  for (const field of AD_COPY_FIELDS) {
    if (typed.includes(field) || wordOf(row, field) !== start[field]) continue
    const lines = answerLinesOf(answer)[field] ?? []
    const taken = new Set(others.map((other) => wordOf(other, field)))
    // A line that another ad uses too is still better than none.
    const line = lines.find((offered) => !taken.has(offered)) ?? lines[0]
    if (line) filled[field] = line
  }
  return filled
}

export const withAnswer = (writing: WordsState, answer: AdWordsAnswer): WordsState => ({
  ...writing,
  status: 'ready',
  answer,
  angles: anglesWith(writing, answer),
})

/**
 * Adds more lines for one field. If the row has no answer yet, this one is used for all its fields.
 */
export function withMoreWords(
  writing: WordsState,
  field: WordField,
  answer: AdWordsAnswer,
): WordsState {
  const settled = { ...writing, more: null, moreFailed: null }
  if (!writing.answer) return { ...withAnswer(settled, answer), lists: {} }
  return {
    ...settled,
    lists: { ...writing.lists, [field]: answerLinesOf(answer)[field] },
    past: [...writing.past, ...offeredLinesOf(writing, field)],
    angles: anglesWith(writing, answer),
  }
}

const anglesWith = ({ angles }: WordsState, { variants }: AdWordsAnswer) =>
  new Map([
    ...angles,
    ...variants.flatMap(({ angle, text, headline, description }) =>
      [text, headline, description].map((line) => [line, angle] as const),
    ),
  ])
