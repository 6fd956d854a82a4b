import { type ComponentProps, type MouseEvent, useId } from 'react'
import ReactMarkdown, { type Components } from 'react-markdown'
import remarkGfm from 'remark-gfm'
import { cn } from '../../lib/cn.ts'
import { prefersReducedMotion } from '../../lib/reduced-motion.ts'
import './markdown.css'
import { sanitizeUrl } from '../media/sanitize-url.ts'

export type MarkdownSize = 'sm'

type MarkdownProps = { text: string; size?: MarkdownSize; className?: string }

/** Renders text written by the service, with tables, footnotes and automatic links. */
export function Markdown({ text, size, className }: MarkdownProps) {
  const id = useId()
  return (
    <div
      data-slot="markdown"
      data-size={size}
      className={cn(
        'markdown max-w-full min-w-0',
        size === 'sm' ? 'text-13' : 'text-14',
        className,
      )}
    >
      <ReactMarkdown
        remarkPlugins={[remarkGfm]}
        // Keeps the ids of footnotes unique if several texts on a page have some.
        remarkRehypeOptions={{ clobberPrefix: `${id}-` }}
        components={PARTS}
        urlTransform={(url) => (url.startsWith('#') ? url : sanitizeUrl(url))}
      >
        {text}
      </ReactMarkdown>
    </div>
  )
}

const PARTS: Components = {
  a: MarkdownLink,
  h2: MarkdownHeading,
  img: ({ src, alt = '', title }) => <img loading="lazy" src={src} alt={alt} title={title} />,
  // Wide tables scroll horizontally instead of widening the page.
  table: ({ children }) => (
    <div className="overflow-x-auto">
      <table>{children}</table>
    </div>
  ),
}

function MarkdownLink({ href, id, title, children, 'aria-label': label }: ComponentProps<'a'>) {
  if (!href) return <span>{children}</span>
  if (href.startsWith('#')) {
    return (
      <a href={href} id={id} aria-label={label} onClick={scrollToNote}>
        {children}
      </a>
    )
  }
  return (
    <a href={href} target="_blank" rel="noopener noreferrer" title={title}>
      {children}
    </a>
  )
}

/** The application's own routes are behind a "#" too, so following the link would leave the page. */
function scrollToNote(event: MouseEvent<HTMLAnchorElement>) {
  event.preventDefault()
  const note = document.getElementById(decodeURIComponent(event.currentTarget.hash.slice(1)))
  note?.scrollIntoView({ block: 'center', behavior: prefersReducedMotion() ? 'auto' : 'smooth' })
  note?.focus({ preventScroll: true })
}

/** Drops the id of the heading above footnotes, which would be the same for every text on the page. */
function MarkdownHeading({ id, children }: ComponentProps<'h2'>) {
  return id === 'footnote-label' ? <p className="sr-only">{children}</p> : <h2>{children}</h2>
}
