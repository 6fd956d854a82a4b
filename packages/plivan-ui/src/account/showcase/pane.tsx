import type { ReactNode } from 'react'

export const PaneWords = ({ title, body }: { title: string; body: string }) => (
  <div className="px-8.5">
    <h2 className="mt-0.5 text-20 font-semibold">{title}</h2>
    <p className="mt-1 min-h-10 max-w-[352px] text-14 text-pretty text-ink-2">{body}</p>
  </div>
)

interface PaneProps {
  title: string
  body: string
  children: ReactNode
}

/** Content that a step shows instead of the slides. */
export const Pane = ({ title, body, children }: PaneProps) => (
  <div className="flex size-full animate-fade-in flex-col pb-12.5">
    <div aria-hidden className="flex min-h-0 grow items-center justify-center">
      {children}
    </div>
    <PaneWords title={title} body={body} />
  </div>
)
