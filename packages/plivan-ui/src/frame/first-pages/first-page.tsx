import { type ComponentProps, type ReactNode, useEffect } from 'react'
import { track } from '../../core/analytics/track.ts'
import { Icon, type IconName } from '../../kit/look/icon.tsx'
import { cn } from '../../lib/cn.ts'

interface Point {
  icon: IconName
  text: string
}

type FirstPageProps = Omit<ComponentProps<'section'>, 'title'> & {
  /** The name of the area in analytics events. */
  page: string
  head?: ReactNode
  kicker: string
  title: string
  primary: ReactNode
  quiet?: ReactNode
  points: readonly Point[]
  visual: ReactNode
  /** The names of the parts that the tour points at. */
  anchors?: { cta?: string; points?: string; visual?: string }
}

/** The empty state of an area: explains what the area does and how to start. */
export function FirstPage({
  page,
  head,
  kicker,
  title,
  primary,
  quiet,
  points,
  visual,
  anchors = {},
  className,
  ...rest
}: FirstPageProps) {
  useEffect(() => track('first_page_viewed', { page }), [page])
  return (
    <section className={cn('@container flex flex-1 flex-col', className)} {...rest}>
      {head}
      <div className="my-auto grid grid-cols-[minmax(0,460px)_minmax(0,704px)] items-center justify-between gap-10 py-10 @max-[1180px]:grid-cols-[minmax(0,1fr)_minmax(0,1.5fr)] @max-[900px]:grid-cols-1">
        <div className="max-w-[460px]">
          <p className="text-12 font-semibold tracking-[.06em] text-ink-3 uppercase">{kicker}</p>
          <h2 className="mt-2 text-32 font-semibold text-balance">{title}</h2>
          <div
            data-tour-anchor={anchors.cta}
            className="mt-6 flex flex-wrap items-center gap-x-5 gap-y-3"
          >
            {primary}
            {quiet}
          </div>
          <ul data-tour-anchor={anchors.points} className="mt-8 flex flex-col gap-3.5">
            {points.map(({ icon, text }) => (
              <li key={text} className="flex gap-3 text-14 text-ink-2">
                <Icon name={icon} size={14} className="mt-[3px] text-blue" />
                {text}
              </li>
            ))}
          </ul>
        </div>
        <div
          data-tour-anchor={anchors.visual}
          className="rounded-lg bg-bg-3 p-6 shadow-card select-none @max-[900px]:max-w-160"
        >
          {visual}
        </div>
      </div>
    </section>
  )
}

/** The secondary action of a first page. */
export const FirstPageQuiet = ({ className, ...rest }: ComponentProps<'button'>) => (
  <button type="button" className={cn(firstPageQuietClass, className)} {...rest} />
)

/** The same style for a link. */
export const firstPageQuietClass =
  'rounded-4 text-14 text-ink-2 underline decoration-line-3 underline-offset-4 transition-colors duration-micro hover:text-ink-1 hover:decoration-current'

export const trackFirstPageCta = (page: string, place: 'primary' | 'quiet', action: string) =>
  track('first_page_cta_clicked', { page, place, action })
