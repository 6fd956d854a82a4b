import { creativeCopy, joinAnd } from '../creative-copy.ts'
import { type CreativeDraft, hasTheme } from '../plan/draft.ts'
import { musicMoodOf } from '../plan/music-mood.ts'
import { textMissing, textWords } from '../plan/picture-words.ts'
import { sumTypes } from '../plan/type-rows.ts'
import { typeWords } from '../plan/type-words.ts'
import { lookSoundPairs } from '../scripts/look-sound.ts'
import { fitsLength, hasLines } from '../scripts/script-length.ts'

const COPY = creativeCopy.summary

/** The phrases that summarise a plan. Phrases that do not apply are empty. */
export function draftSummary(draft: CreativeDraft) {
  const { kind, count, types, product, notes } = draft
  const isVideo = kind === 'video'
  const sum = sumTypes(types)
  const pairs = lookSoundPairs(draft)
  const mood = isVideo ? musicMoodOf(notes) : undefined
  return {
    head: COPY.head(kind, count),
    productName: product.name,
    chosen: joinAnd(types.filter(({ n }) => n > 0).map(typeWords)),
    stillToChoose: gapWords(draft, count - sum),
    theme: themeWords(draft),
    lookSound: pairs.length > 0 ? COPY.lookSound(pairs) : '',
    music: mood ? COPY.music(mood) : '',
    ...(isVideo ? NO_TEXT : textPhrases(draft)),
    ...(isVideo ? scriptPhrases(draft, sum) : NO_SCRIPTS),
    approvals: isVideo && count > 0 ? creativeCopy.frames.approve(count) : '',
    notes: notes.trim() && COPY.notes(notes.trim()),
  }
}

export type DraftSummary = ReturnType<typeof draftSummary>

const NO_TEXT = { onImage: '', textMissing: '' }
const NO_SCRIPTS = { scripts: '', scriptsMissing: '', tooLong: '' }

function gapWords({ kind }: CreativeDraft, gap: number) {
  if (gap > 0) return COPY.stillToChoose(kind, gap)
  return gap < 0 ? COPY.tooMany(-gap) : ''
}

function themeWords(draft: CreativeDraft) {
  if (!hasTheme(draft)) return ''
  return draft.theme.id === 'trend' ? COPY.trend : COPY.theme(draft.theme.label)
}

function textPhrases(draft: CreativeDraft) {
  if (textMissing(draft)) return { onImage: '', textMissing: COPY.textMissing }
  const words = textWords(draft)
  return { onImage: words ? COPY.onImage(words) : COPY.noText, textMissing: '' }
}

function scriptPhrases(draft: CreativeDraft, sum: number) {
  const written = draft.scripts.filter(hasLines).length
  const long = draft.scripts.filter((script) => !fitsLength(script, draft)).length
  const tooLong = long > 0 ? COPY.tooLong(long) : ''
  if (written >= sum) return { scripts: COPY.scripts(sum), scriptsMissing: '', tooLong }
  const scriptsMissing = written > 0 ? COPY.someScripts(written, sum) : COPY.noScripts
  return { scripts: '', scriptsMissing, tooLong }
}
