import { sentencesOf } from './sentences.ts'

const FENCED_BLOCK = /```[\s\S]*?(?:```|$)/g
/** Marks where a fenced block was. Does not occur in texts. */
const FENCE = '\0'
/** Where a log starts. It ends at the next empty line. */
const DETAILS =
  /(?:^|\s)(?:details|traceback|stack trace|logs?):|\[\d{4}-\d{2}-\d{2}T\d{2}:\d{2}|^\s+at \S/i
const LEAD = /^\s*(?:[-*+•]\s+|\d+[.)]\s+|#+\s+|>\s+)?/
const LIST_ITEM = /^\s*(?:[-*+•]|\d+[.)])\s+/
const ASIDE = /\s*(?:\(([^()]*)\)|\[([^[\]]*)\](?!\())/g
const INTRODUCTION = /:\s*(?:\*\*|__|\*|_)?\s*$/
/** Error names, server answers, identifiers, paths and long ids. */
const TECHNICAL =
  /\b\w+(?:Error|Exception)\b|\b(?:HTTP|status|exit code) \d+|\b[a-z\d]+_[a-z\d_]+\b|`[^`]+`|(?:^|\s)\/[\w.-]+\/\S+|\b(?:std(?:err|out)|JSON|API|endpoint|payload)\b|\b[\da-f]{12,}\b/
const LINKS = /https?:\/\/\S+/gi

/** Removes logs and technical sentences from a run's explanation. */
export function plainExplanation(text: string) {
  const lines = text.replace(/\r\n?/g, '\n').replace(FENCED_BLOCK, `\n${FENCE}\n`).split('\n')
  const kept = keptLines(lines)
  return kept
    .filter(({ line, place }, at) => {
      const announced = INTRODUCTION.test(line) && lines.slice(place + 1).find(isFilled)
      // A sentence that introduces a list is removed with the list.
      if (!announced || !LIST_ITEM.test(announced)) return true
      return LIST_ITEM.test(kept.slice(at + 1).find((next) => isFilled(next.line))?.line ?? '')
    })
    .map(({ line }) => line)
    .join('\n')
    .replace(/\n{3,}/g, '\n\n')
    .trim()
}

const isFilled = (line: string) => line.trim() !== ''

function keptLines(lines: readonly string[]) {
  let inLog = false
  return lines.flatMap((line, place) => {
    if (!isFilled(line)) {
      inLog = false
      return { line: '', place }
    }
    if (inLog || line === FENCE) return []
    const details = DETAILS.exec(line)
    inLog = details !== null
    const plain = plainLine(line.slice(0, details?.index))
    return plain ? { line: plain, place } : []
  })
}

function plainLine(line: string) {
  const lead = LEAD.exec(line)?.[0] ?? ''
  const words = line
    .slice(lead.length)
    .replace(ASIDE, (aside, round?: string, square?: string) =>
      isTechnical(round ?? square ?? '') ? '' : aside,
    )
  const plain = sentencesOf(words)
    .filter((sentence) => !isTechnical(sentence))
    .join('')
    .trim()
  return plain && lead + plain
}

const isTechnical = (words: string) => TECHNICAL.test(words.replace(LINKS, ''))
