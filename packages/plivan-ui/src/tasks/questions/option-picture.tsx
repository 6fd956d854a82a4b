import type { QuestionOption } from '@plivan/contract/records/message.ts'
import { useState } from 'react'
import { Icon, type IconName } from '../../kit/look/icon.tsx'
import { CdnImg } from '../../kit/media/cdn-img.tsx'
import { sanitizeUrl } from '../../kit/media/sanitize-url.ts'
import { cn } from '../../lib/cn.ts'

/** The glyphs for options that name a kind of picture but have no picture. */
const LOOK_ART: Partial<Record<string, IconName>> = {
  product: 'box',
  person: 'user',
  voice: 'volume',
  video: 'video',
  image: 'image',
}

/** The first pattern that matches the option's words determines its glyph. */
const GLYPHS: [RegExp, IconName][] = [
  [/\b(?:voice|narrat\w*|speak\w*|sound|music)\b/, 'volume'],
  [/\b(?:captions?|subtitles?|text|words?)\b/, 'type'],
  [/\b(?:videos?|clips?|films?)\b/, 'video'],
  [/\b(?:pictures?|images?|photos?)\b/, 'image'],
  [/\b(?:wom[ae]n|m[ae]n|people|person|presenter|customers?)\b/, 'user'],
  [/\b(?:price|sale|discount|offer|budget)\b/, 'tag'],
]

const FRAME = 'size-10 shrink-0 rounded-sm'

/** The option's picture, or a fitting glyph. Renders nothing if there is neither. */
export function OptionPicture({ option }: { option: QuestionOption }) {
  const [broken, setBroken] = useState<string>()
  const url = sanitizeUrl(option.imageUrl)
  if (url !== null && url !== broken) {
    return (
      <CdnImg
        src={url}
        alt=""
        drawn={40}
        loading="eager"
        onError={() => setBroken(url)}
        className={cn(FRAME, 'object-cover')}
      />
    )
  }
  const glyph = optionArt(option)
  return (
    glyph && (
      <span className={cn(FRAME, 'flex items-center justify-center bg-glass-1 text-ink-3')}>
        <Icon name={glyph} size={14} />
      </span>
    )
  )
}

/** A glyph for an option without a usable picture, or null. */
function optionArt({
  id,
  label,
  look,
}: Pick<QuestionOption, 'id' | 'label' | 'look'>): IconName | null {
  if (look) return LOOK_ART[look] ?? null
  const words = `${id} ${label}`.toLowerCase()
  return GLYPHS.find(([pattern]) => pattern.test(words))?.[1] ?? null
}
