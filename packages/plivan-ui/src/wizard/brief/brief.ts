import { industryName } from '../../brands/entry/industries.ts'
import { countWords } from '../../lib/words.ts'
import { creativeCopy, creativeWords } from '../creative-copy.ts'
import { AI_PICK_TYPE, type CreativeDraft, type DraftScript, hasTheme } from '../plan/draft.ts'
import { musicMoodOf } from '../plan/music-mood.ts'
import { layoutOf, lengthSeconds } from '../plan/options.ts'
import { textWords } from '../plan/picture-words.ts'
import { typeLabelOf } from '../plan/product-types.ts'
import { typeWords } from '../plan/type-words.ts'
import { lookSoundLabel } from '../scripts/look-sound.ts'
import { hasLines } from '../scripts/script-length.ts'
import { slotsOf } from '../scripts/script-slots.ts'

const { brief: COPY, scripts: SCRIPTS } = creativeCopy
const TITLE_MAX = 200

/** Writes the plan as a request to the service, which makes exactly what the lines say. */
export function compileBrief(draft: CreativeDraft) {
  const { product, kind, count, length, layout, resolution } = draft
  const seconds = lengthSeconds(length)
  const isVideo = kind === 'video'
  const types = isVideo ? briefTypes(draft) : typesWithAny(draft).map(typeWords)
  const notes = draft.notes.trim()
  const lines = [
    ...productLines(draft),
    line(COPY.make, countWords(kind, count)),
    types.length > 0 && line(isVideo ? COPY.videoTypes : COPY.imageScenes, types.join(', ')),
    hasTheme(draft) && line(COPY.theme, draft.theme.label),
    ...(isVideo ? videoLines(draft) : [textLine(draft)]),
    isVideo && line(COPY.length, `${length} (${seconds} s)`),
    line(COPY.layout, layoutLine(layout)),
    isVideo && line(COPY.resolution, resolution),
    notes && `${COPY.notes}:\n${notes}`,
  ]
  return {
    title: COPY.title(creativeWords(kind, count), oneLine(product.name)).slice(0, TITLE_MAX),
    request: lines.filter(Boolean).join('\n'),
  }
}

const line = (label: string, value: string) => `${label}: ${oneLine(value)}`

/** A line break in a value would start a new line, which could be read as another instruction. */
const oneLine = (text: string) => text.replace(/\s*[\r\n]+\s*/g, ' ').trim()

function productLines({ product }: CreativeDraft) {
  const { name, slug, isNew, link, industry, words } = product
  if (!isNew) return [line(COPY.product, `${name} [${slug}]`)]
  const told = [
    [COPY.link, link],
    [COPY.industry, industry && industryName(industry)],
    [COPY.about, words],
  ] as const
  return [
    line(COPY.product, `${name} (${COPY.newProduct})`),
    ...told.flatMap(([label, value]) => (value?.trim() ? [line(label, value)] : [])),
  ]
}

const typesWithAny = ({ types }: CreativeDraft) => types.filter(({ n }) => n > 0)

/** "2 gift reactions", "1 making-of (AI pick)" */
function briefTypes(draft: CreativeDraft) {
  const { product, scripts } = draft
  return typesWithAny(draft).flatMap((row) => {
    if (row.id !== AI_PICK_TYPE) return [typeWords(row)]
    const picked = scripts.flatMap(({ type, pick }) => (type === row.id && pick ? [pick] : []))
    return [...new Set(picked)].map((kind) => {
      const n = picked.filter((other) => other === kind).length
      return `${n} ${typeLabelOf(product, kind).toLowerCase()} (${COPY.aiPick})`
    })
  })
}

function videoLines(draft: CreativeDraft) {
  const videos = slotsOf(draft)
  const mood = musicMoodOf(draft.notes)
  const isWritten = draft.scripts.some(hasLines)
  return [
    videos.length > 0 && `${COPY.lookSound}:`,
    ...videos.map(
      ({ videoIndex, label, lookSound }) =>
        `${SCRIPTS.title(videoIndex, label)} · ${lookSoundLabel(lookSound)}`,
    ),
    mood && line(COPY.music, mood),
    isWritten && `${COPY.scripts}:`,
    ...(isWritten ? draft.scripts.map((script) => scriptLine(draft, script)) : []),
  ]
}

function scriptLine({ product, types, length }: CreativeDraft, script: DraftScript) {
  const row = types.find(({ id }) => id === script.type)
  const label = script.pick ? typeLabelOf(product, script.pick) : (row?.label ?? script.type)
  const head = [SCRIPTS.title(script.videoIndex, label), `${lengthSeconds(length)} s`].join(' · ')
  if (!hasLines(script)) return `${head} · ${COPY.noScript}`
  const parts = [
    [COPY.hook, script.hook],
    [COPY.body, script.body],
    [COPY.callToAction, script.cta],
    [COPY.why, script.why ?? ''],
  ] as const
  const told = parts.flatMap(([name, words]) =>
    words.trim() || name === COPY.callToAction ? [line(name, words)] : [],
  )
  return `${head} · ${told.join(' / ')}`
}

function textLine(draft: CreativeDraft) {
  const words = textWords(draft)
  if (draft.text.id === 'none') return line(COPY.text, COPY.noText)
  return words && `${COPY.text} (${COPY.exact}): “${oneLine(words)}”`
}

/** "Tall, 9:16" */
function layoutLine(id: string) {
  const layout = layoutOf(id)
  return layout ? `${layout.label}, ${id}` : id
}
