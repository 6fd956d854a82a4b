import type { QuestionOption } from '@plivan/contract/records/message.ts'
import type { IconName } from '../../kit/look/icon.tsx'

/** The glyph of an option that names its kind of picture but has none. */
const LOOK_ART: Partial<Record<string, IconName>> = {
  product: 'box',
  person: 'user',
  voice: 'volume',
  video: 'video',
  image: 'image',
}

/** The first pattern that fits the option's words gives its glyph. */
const GLYPHS: [RegExp, IconName][] = [
  [/\b(?:voice|narrat\w*|speak\w*|sound|music)\b/, 'volume'],
  [/\b(?:captions?|subtitles?|text|words?)\b/, 'type'],
  [/\b(?:videos?|clips?|films?)\b/, 'video'],
  [/\b(?:pictures?|images?|photos?)\b/, 'image'],
  [/\b(?:wom[ae]n|m[ae]n|people|person|presenter|customers?)\b/, 'user'],
  [/\b(?:price|sale|discount|offer|budget)\b/, 'tag'],
]

/** A glyph for an option without a usable picture, or null. */
export function optionArt({
  id,
  label,
  look,
}: Pick<QuestionOption, 'id' | 'label' | 'look'>): IconName | null {
  if (look) return LOOK_ART[look] ?? null
  const words = `${id} ${label}`.toLowerCase()
  return GLYPHS.find(([pattern]) => pattern.test(words))?.[1] ?? null
}
