import type { QuestionOption } from '@plivan/contract/records/message.ts'
import { useState } from 'react'
import { Icon } from '../../kit/look/icon.tsx'
import { CdnImg } from '../../kit/media/cdn-img.tsx'
import { sanitizeUrl } from '../../kit/media/sanitize-url.ts'
import { cn } from '../../lib/cn.ts'
import { optionArt } from './option-art.ts'

const FRAME = 'size-10 shrink-0 rounded-sm'

/** The option's picture, or a glyph in its place. Options that suggest neither have none. */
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
