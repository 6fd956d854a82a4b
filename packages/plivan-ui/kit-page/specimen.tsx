import type { ReactNode } from 'react'
import { Card, CardContent, CardHeader, CardMeta, CardTitle } from '../src/kit/layout/card.tsx'
import { cn } from '../src/lib/cn.ts'

/** Widths in twelfths of the page. Narrow windows make the cards wider. */
export const SPANS = {
  4: 'col-span-6 xl:col-span-4',
  5: 'col-span-12 xl:col-span-5',
  6: 'col-span-12 xl:col-span-6',
  7: 'col-span-12 xl:col-span-7',
  8: 'col-span-12 xl:col-span-8',
  12: 'col-span-12',
}

type SpecimenProps = {
  title: string
  /** The names to import. */
  uses: string
  span?: keyof typeof SPANS
  className?: string
  children: ReactNode
}

/** One card of the page, with a title, the names to import and the component itself */
export const Specimen = ({ title, uses, span = 6, className, children }: SpecimenProps) => (
  <Card className={SPANS[span]}>
    <CardHeader>
      <CardTitle className="shrink-0">{title}</CardTitle>
      <CardMeta className="min-w-0 shrink truncate font-mono text-11" title={uses}>
        {uses}
      </CardMeta>
    </CardHeader>
    <CardContent className={className}>
      {/* The card has padding already, so rows inside add none. */}
      <div className="flex min-w-0 flex-col gap-4 [--card-pad:0px]">{children}</div>
    </CardContent>
  </Card>
)

export const Row = ({ className, children }: { className?: string; children: ReactNode }) => (
  <div className={cn('flex flex-wrap items-center gap-2.5', className)}>{children}</div>
)

/** A small heading for one state within a card. */
export const State = ({ name, children }: { name: string; children: ReactNode }) => (
  <div className="flex min-w-0 flex-col items-start gap-1.5">
    <span className="text-12 text-ink-3">{name}</span>
    {children}
  </div>
)
