import { lengthSeconds } from '../plan/options.ts'
import { PLIVAN_COPY } from '../plivan-copy.ts'
import { hasLines } from './script-length.ts'
import type { DraftScriptRow } from './script-state.ts'

const COPY = PLIVAN_COPY.script

/** How a script compares with the length of its video. */
export function rowLength({ seconds }: Pick<DraftScriptRow, 'seconds'>, length: string) {
  const max = lengthSeconds(length)
  const over = seconds - max
  const words = over > 0 ? COPY.tooLong(seconds, over) : COPY.seconds(seconds, max)
  return { share: Math.min(seconds / max, 1), isOver: over > 0, words }
}

/** The state of the scripts, for the head of their card. */
export function scriptsMeta(rows: readonly DraftScriptRow[], length: string) {
  const long = rows.filter((row) => rowLength(row, length).isOver).length
  const written = rows.filter(hasLines).length
  if (written < rows.length) {
    return { text: COPY.someMissing(written, rows.length), isOver: long > 0 }
  }
  return { text: long > 0 ? COPY.someLong(long) : COPY.allFit(written, length), isOver: long > 0 }
}
