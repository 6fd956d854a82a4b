import type { ReactNode } from 'react'

/** A part of the side of a result in full. */
export const SideSection = ({ title, children }: { title: string; children: ReactNode }) => (
  <section aria-label={title} className="flex flex-col gap-2">
    <h3 className="text-13 font-semibold text-ink-1">{title}</h3>
    {children}
  </section>
)
