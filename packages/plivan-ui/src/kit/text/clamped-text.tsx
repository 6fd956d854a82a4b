import { useRef } from 'react'
import { cn } from '../../lib/cn.ts'
import { TICKET_COPY } from '../copy/ticket-copy.ts'
import { useClamp } from '../watch/clamp.ts'
import { Markdown, type MarkdownSize } from './markdown.tsx'

type ClampedTextProps = { text: string; lines?: number; className?: string }

const LINES: Record<number, string> = {
  1: 'line-clamp-1',
  2: 'line-clamp-2',
  3: 'line-clamp-3',
  4: 'line-clamp-4',
  12: 'line-clamp-12',
}

/** A paragraph that shows only its first lines until it is expanded. */
export function ClampedText({ text, lines = 2, className }: ClampedTextProps) {
  const block = useRef<HTMLParagraphElement>(null)
  const clamp = useClamp(block, text, lines)
  return (
    <div data-slot="clamped-text" className="min-w-0">
      <p ref={block} className={cn(!clamp.expanded && (LINES[lines] ?? LINES[2]), className)}>
        {text}
      </p>
      <ClampToggle {...clamp} />
    </div>
  )
}

/** Markdown cannot be truncated by lines, so its lower part fades out. */
const CLAMP_CLASS = {
  3: 'max-h-[66px] overflow-hidden',
  6: 'max-h-[132px] overflow-hidden',
}
const FADE_CLASS = {
  3: 'mask-linear-180 mask-linear-from-55% mask-linear-to-100%',
  6: 'mask-linear-180 mask-linear-from-70% mask-linear-to-100%',
}

type ClampedMarkdownProps = ClampedTextProps & { size?: MarkdownSize }

export function ClampedMarkdown({ text, lines = 6, size, className }: ClampedMarkdownProps) {
  const block = useRef<HTMLDivElement>(null)
  const clamp = useClamp(block, text, lines)
  const height = lines === 3 ? 3 : 6
  return (
    <div data-slot="clamped-markdown" className="max-w-full min-w-0">
      <div
        ref={block}
        // Expands the text when the keyboard or a text search scrolls to its hidden part.
        onScroll={clamp.expand}
        className={cn(
          !clamp.expanded && CLAMP_CLASS[height],
          !clamp.expanded && clamp.overflows && FADE_CLASS[height],
        )}
      >
        <Markdown text={text} size={size} className={className} />
      </div>
      <ClampToggle {...clamp} />
    </div>
  )
}

const ClampToggle = ({ expanded, overflows, toggle }: ReturnType<typeof useClamp>) =>
  overflows && (
    <button
      type="button"
      aria-expanded={expanded}
      onClick={toggle}
      className="mt-1 rounded-4 text-13 font-medium text-ink-3 hover:text-ink-1"
    >
      {expanded ? TICKET_COPY.clamp.less : TICKET_COPY.clamp.more}
    </button>
  )
