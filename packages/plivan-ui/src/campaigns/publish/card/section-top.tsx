import type { ReactNode } from 'react'

interface SectionTopProps {
  title: string
  count?: number
  /** One line below the title. */
  line: ReactNode
  actions: ReactNode
}

/** The header of a section, with a description and actions. */
export const SectionTop = ({ title, count, line, actions }: SectionTopProps) => (
  <div className="mb-3 flex flex-wrap items-center gap-3">
    <div className="min-w-0 flex-1 basis-60">
      <h2 className="flex items-baseline gap-2 text-16 font-semibold">
        {title}
        {count !== undefined && <span className="text-13 font-normal text-ink-3">{count}</span>}
      </h2>
      <p role="status" className="truncate text-13 text-ink-3">
        {line}
      </p>
    </div>
    {actions}
  </div>
)
