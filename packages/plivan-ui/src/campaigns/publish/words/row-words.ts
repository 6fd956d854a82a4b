import type { AdWordsAnswer } from '@plivan/contract/records/ad-words.ts'
import type { PendingEntry } from '../../state/campaigns-state.ts'
import type { RowWords } from '../list/list-changes.ts'

/** The words that the service writes for a new ad by itself. */
const WRITTEN_FIELDS = ['name', 'headline', 'text'] as const
export const WORD_FIELDS = [...WRITTEN_FIELDS, 'description'] as const
export type WordField = (typeof WORD_FIELDS)[number]

type Lines = Partial<Record<WordField, readonly string[]>>

/** How far the service is with the words of one row. */
export interface WritingState {
  status: 'queued' | 'loading' | 'ready' | 'failed'
  /** Fields that belong to the operator, who has typed into them meanwhile. */
  typed: readonly WordField[]
  /** What the fields held when the words were asked for. */
  start: Readonly<Record<WordField, string>>
  answer: AdWordsAnswer | null
  /** Newer lines of single fields, which take the place of the answer's. */
  lists: Lines
  /** Lines that were offered before, the oldest first. */
  past: readonly string[]
  /** The field for which more lines are being written. */
  more: WordField | null
  moreFailed: WordField | null
  /** The angle from which a line was written. */
  angles: ReadonlyMap<string, string>
}

export const wordOf = (row: PendingEntry, field: WordField) => row[field] ?? ''

/** Without `fill` the answer only gives ideas and changes nothing. */
export const newWriting = (row: PendingEntry, fill: boolean): WritingState => ({
  status: 'queued',
  typed: fill ? [] : WRITTEN_FIELDS,
  start: {
    name: row.name,
    headline: row.headline,
    text: row.text,
    description: row.description ?? '',
  },
  answer: null,
  lists: {},
  past: [],
  more: null,
  moreFailed: null,
  angles: new Map(),
})

export const isWriting = ({ status }: WritingState) => status === 'queued' || status === 'loading'

/** The service will still fill this field. */
export const waitsForWords = (writing: WritingState | undefined, field: WordField) =>
  writing !== undefined &&
  isWriting(writing) &&
  WRITTEN_FIELDS.some((written) => written === field) &&
  !writing.typed.includes(field)

const linesOf = (answer: AdWordsAnswer | null): Lines =>
  answer
    ? {
        name: answer.names,
        headline: answer.headlines,
        text: answer.texts,
        description: answer.descriptions,
      }
    : {}

/** The lines that a field offers now. */
export const offeredLines = ({ lists, answer }: WritingState, field: WordField) =>
  lists[field] ?? linesOf(answer)[field] ?? []

/** What the answer changes in a row: only fields that still hold what they held at the start. */
export function filledWords(
  row: PendingEntry,
  { typed, start }: WritingState,
  answer: AdWordsAnswer,
  others: readonly PendingEntry[],
): RowWords {
  if (WRITTEN_FIELDS.every((field) => typed.includes(field))) return {}
  const filled: RowWords = {}
  for (const field of WORD_FIELDS) {
    if (typed.includes(field) || wordOf(row, field) !== start[field]) continue
    const lines = linesOf(answer)[field] ?? []
    const taken = new Set(others.map((other) => wordOf(other, field)))
    // A line that another ad has too is still better than none.
    const line = lines.find((offered) => !taken.has(offered)) ?? lines[0]
    if (line) filled[field] = line
  }
  return filled
}

export const withAnswer = (writing: WritingState, answer: AdWordsAnswer): WritingState => ({
  ...writing,
  status: 'ready',
  answer,
  angles: anglesWith(writing, answer),
})

/** Takes in further lines for one field. The first answer of a row serves all its fields. */
export function withMoreLines(
  writing: WritingState,
  field: WordField,
  answer: AdWordsAnswer,
): WritingState {
  const settled = { ...writing, more: null, moreFailed: null }
  if (!writing.answer) return { ...withAnswer(settled, answer), lists: {} }
  return {
    ...settled,
    lists: { ...writing.lists, [field]: linesOf(answer)[field] },
    past: [...writing.past, ...offeredLines(writing, field)],
    angles: anglesWith(writing, answer),
  }
}

const anglesWith = ({ angles }: WritingState, { variants }: AdWordsAnswer) =>
  new Map([
    ...angles,
    ...variants.flatMap(({ angle, text, headline, description }) =>
      [text, headline, description].map((line) => [line, angle] as const),
    ),
  ])
