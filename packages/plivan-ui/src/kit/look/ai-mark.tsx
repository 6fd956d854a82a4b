import type { ComponentProps } from 'react'
import { cn } from '../../lib/cn.ts'
import { Icon, type IconName } from './icon.tsx'
import { type Tone, toneSoftClass } from './tones.ts'

type AiMarkProps = ComponentProps<'span'> & { tone?: Tone; icon?: IconName }

/** Marks AI-written content. */
export const AiMark = ({ tone = 'blue', icon = 'sparkle', className, ...rest }: AiMarkProps) => (
  <span
    data-slot="ai-mark"
    data-tone={tone}
    aria-hidden
    className={cn(
      'inline-flex size-5 shrink-0 items-center justify-center rounded-6',
      toneSoftClass(tone),
      className,
    )}
    {...rest}
  >
    <Icon name={icon} size={13} />
  </span>
)
