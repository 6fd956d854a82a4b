import type { ReactNode } from 'react'
import { SectionHead } from '../../kit/layout/section.tsx'

interface DataSectionProps {
  title: string
  /** Muted text after the title. */
  meta?: string
  /** The controls at the right end. They are not printed. */
  children?: ReactNode
}

/** The head of one section of the page. */
export const DataSection = ({ title, meta, children }: DataSectionProps) => (
  <SectionHead
    title={title}
    meta={meta}
    right={children && <div className="-mr-3 flex items-center gap-1 print:hidden">{children}</div>}
  />
)
