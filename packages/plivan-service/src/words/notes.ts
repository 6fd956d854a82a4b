import { wordsOf } from './asked-words.ts'
import { NOTES } from './lexicon/notes.ts'
import { readerOf } from './wordings.ts'

const read = readerOf(NOTES, {})

/** Whether a note says something of a table, wherever that stands. */
export function noteSays(what: keyof typeof NOTES, note: string) {
  const words = wordsOf(note)
  return [-1, ...words.keys()].some((at) => read(what, words, at))
}

/** The number in "use version 1 again" and "v1 but brighter", but not in "brighter than version 1" */
export function versionNamed(note: string) {
  const words = wordsOf(note)
  return words.flatMap(({ plain, value }, at) => {
    const [before, last] = [words[at - 2]?.plain, words[at - 1]?.plain]
    if (last === 'version' && before !== 'than') return value || []
    return last === 'than' ? [] : (/^v(\d+)$/.exec(plain)?.[1] ?? [])
  })[0]
}
