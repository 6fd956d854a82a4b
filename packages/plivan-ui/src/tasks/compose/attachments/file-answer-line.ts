import { ATTACHMENT_COPY as COPY, ROLE_NAMES } from './attachment-copy.ts'
import type { AttachmentRow } from './attachment-row.ts'

/** What the rest of a chat says about its files. */
export interface FileAnswers {
  /** Whether the latest message of the service asks what the files are. */
  asking: boolean
  /** The names of the photos that the operator attached as the product. */
  ownProducts: ReadonlySet<string>
}

interface FileAnswerLine {
  tone: 'unset' | 'said' | 'guessed'
  text: string
  /** True if the answer cannot be changed. */
  locked: boolean
}

/** Returns the line below a file that says what it is, or null if it has none. */
export function fileAnswerLine(
  { name, said }: Pick<AttachmentRow, 'name' | 'said'>,
  { asking, ownProducts }: FileAnswers,
): FileAnswerLine | null {
  if (!said) return null
  const { role, text, guessed, askable } = said
  if (role === null) {
    return asking && askable ? { tone: 'unset', text: COPY.unset, locked: false } : null
  }
  if (role === 'product' && !guessed && ownProducts.has(name)) {
    return { tone: 'said', text: COPY.ownProduct, locked: true }
  }
  const answer = text ?? ROLE_NAMES[role]
  return guessed
    ? { tone: 'guessed', text: COPY.guessed(answer), locked: false }
    : { tone: 'said', text: answer, locked: false }
}
