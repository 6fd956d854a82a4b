import type { ReactNode } from 'react'

interface SectionProps {
  title: string
  /** Shown at the right end of the title line. */
  note?: ReactNode
  children: ReactNode
}

/** A section of a panel with its own heading. */
export const Section = ({ title, note, children }: SectionProps) => (
  <section aria-label={title} className="flex flex-col gap-2">
    <div className="flex items-baseline justify-between">
      <h3 className="text-13 font-semibold text-ink-1">{title}</h3>
      {note && <span className="text-12 text-ink-3">{note}</span>}
    </div>
    {children}
  </section>
)

/** The title of a panel. */
export const PanelHead = ({ title, children }: { title: ReactNode; children?: ReactNode }) => (
  <div className="min-w-0 pt-1">
    <h2 className="truncate text-16 font-semibold text-ink-1">{title}</h2>
    {children && <p className="text-12 text-ink-3">{children}</p>}
  </div>
)

/** A short explanation or error message. */
export const PanelNote = ({ id, children }: { id?: string; children: ReactNode }) => (
  <p id={id} role="status" className="text-12 text-ink-3 empty:hidden">
    {children}
  </p>
)
