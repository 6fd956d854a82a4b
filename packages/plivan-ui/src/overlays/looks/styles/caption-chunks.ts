import { wordsOf } from '../figures.ts'
import { charactersOf } from '../letters.ts'

/**
 * Replaces the spaces inside the offer, so that the offer counts as one word. Like a space, this
 * character takes the direction of the text around it.
 */
export const JOINER = '\ufffc'

const WORDS_MAX = 3
const LETTERS_MAX = 18
/** Lines preferably break before one of these words. */
const BREAKS = ['in', 'on', 'at', 'for', 'with', 'to', 'and', 'from', 'use', 'link']

/** Splits a text into lines of a few words. The offer gets its own line. */
export function chunksOf(text: string, offer = '') {
  const token = wordsOf(offer).join(JOINER)
  // Punctuation counts only before a space, so that "$19.99" and "10:30" are not split.
  const sentences = withToken(text, offer, token).split(/[.!?]+(?:\s+|$)/)
  return sentences.flatMap((sentence) =>
    sentenceChunks(wordsOf(sentence.replaceAll(/[,;:]+(?=\s|$)/g, '')), token),
  )
}

function withToken(text: string, offer: string, token: string) {
  const parts = wordsOf(offer).map((word) => word.replaceAll(/[$()*+.?[\\\]^{|}]/g, '\\$&'))
  if (parts.length === 0) return text
  return text.replaceAll(new RegExp(parts.join('\\s+'), 'gi'), () => ` ${token} `)
}

function sentenceChunks(all: string[], token: string) {
  const chunks: string[][] = []
  let chunk: string[] = []
  const close = () => {
    if (chunk.length > 0) chunks.push(chunk)
    chunk = []
  }
  for (const word of all) {
    if (word === token || isFull(chunk, word)) close()
    chunk.push(word)
    if (word === token) close()
  }
  close()
  return chunks
}

const isFull = (chunk: string[], word: string) =>
  chunk.length >= WORDS_MAX ||
  charactersOf([...chunk, word].join(' ')).length > LETTERS_MAX ||
  (chunk.length >= 2 && BREAKS.includes(word.toLowerCase()))
