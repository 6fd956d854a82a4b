import { RENDER_SECONDS_MAX } from '../../account/entry/credit-costs.ts'
import { creativeCopy } from '../creative-copy.ts'
import type { CreativeDraft } from '../plan/draft.ts'
import { lengthSeconds, MAX_COUNT, MIN_COUNT } from '../plan/options.ts'
import { textMissing } from '../plan/picture-words.ts'
import { sumTypes } from '../plan/type-rows.ts'
import { fitsLength } from '../scripts/script-length.ts'
import { compileBrief } from './brief.ts'

const THEME_MAX = 200
export const NOTES_MAX = 2000
const REQUEST_MAX = 20_000

export type DraftIssue =
  | { code: 'count'; count: number }
  | { code: 'types'; chosen: number; count: number }
  | { code: 'scripts-long'; videos: number[] }
  | { code: 'length-over-render'; seconds: number; max: number }
  | { code: 'text-empty' }
  | { code: 'theme-long' | 'notes-long' | 'request-long'; length: number; max: number }

/** All issues of a plan, including those that do not prevent sending it. */
export function draftIssues(draft: CreativeDraft): DraftIssue[] {
  const { kind, count, types, theme, notes } = draft
  const chosen = sumTypes(types)
  const isVideo = kind === 'video'
  const tooLong = isVideo ? draft.scripts.filter((script) => !fitsLength(script, draft)) : []
  const seconds = isVideo ? lengthSeconds(draft.length) : 0
  const texts = [
    { code: 'theme-long', length: theme.label.length, max: THEME_MAX },
    { code: 'notes-long', length: notes.length, max: NOTES_MAX },
    { code: 'request-long', length: compileBrief(draft).request.length, max: REQUEST_MAX },
  ] as const
  const issues: (DraftIssue | false)[] = [
    (count < MIN_COUNT || count > MAX_COUNT) && { code: 'count', count },
    chosen !== count && { code: 'types', chosen, count },
    tooLong.length > 0 && {
      code: 'scripts-long',
      videos: tooLong.map(({ videoIndex }) => videoIndex),
    },
    seconds > RENDER_SECONDS_MAX && {
      code: 'length-over-render',
      seconds,
      max: RENDER_SECONDS_MAX,
    },
    textMissing(draft) && { code: 'text-empty' },
    ...texts.filter(({ length, max }) => length > max),
  ]
  return issues.filter((issue) => issue !== false)
}

/** The issues that prevent sending a plan. A script that is too long is only spoken faster. */
export const blockingIssues = (draft: CreativeDraft) =>
  draftIssues(draft).filter(({ code }) => code !== 'scripts-long')

/** Thrown when a plan is not sent because it asks for something that cannot be made. */
export class CreativeDraftError extends Error {
  override readonly name = 'CreativeDraftError'
  readonly issues: readonly DraftIssue[]

  constructor(issues: readonly DraftIssue[]) {
    super(issues.map(issueWords).filter(Boolean).join(' '))
    this.issues = issues
  }
}

function issueWords(issue: DraftIssue) {
  const words = creativeCopy.issues
  switch (issue.code) {
    case 'scripts-long':
      return ''
    case 'length-over-render':
    case 'theme-long':
    case 'notes-long':
      return words[issue.code](issue.max)
    case 'count':
    case 'types':
    case 'text-empty':
    case 'request-long':
      return words[issue.code]
  }
}
