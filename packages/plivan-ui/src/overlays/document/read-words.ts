import { DESIGN_WORD_MAX } from '../entry/design-limits.ts'
import { DESIGN_WORD_KEYS, type DesignWords } from '../entry/layer.ts'
import { isRecord, lengthOf, refuse } from './read-values.ts'

/** Reads the words of a layer, which may have none. */
export function wordsOf(raw: unknown, where: string): DesignWords | undefined {
  if (raw == null) return undefined
  if (!isRecord(raw)) return refuse(`${where}: the words must be an object of word slots.`)
  const words: DesignWords = {}
  for (const [name, text] of Object.entries(raw)) {
    const key = DESIGN_WORD_KEYS.find((known) => known === name)
    if (!key) return refuse(`${where}: "${name}" is not a word slot the overlays use.`)
    if (text == null) continue
    if (typeof text !== 'string') return refuse(`${where}: the ${key} must be text.`)
    const length = lengthOf(text)
    if (length > DESIGN_WORD_MAX) {
      return refuse(
        `${where}: the ${key} is ${length} characters; a word takes at most ${DESIGN_WORD_MAX}.`,
      )
    }
    words[key] = text
  }
  return words
}
