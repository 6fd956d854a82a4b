import type { ComponentProps, ReactNode } from 'react'
import { Icon, type IconName } from '../../kit/look/icon.tsx'
import { drawnArtClass } from '../../kit/tiles/drawn-art.ts'
import { TilePicture } from '../../kit/tiles/tile-picture.tsx'
import { cn } from '../../lib/cn.ts'

/** The surface of every card on the company's Home. */
export const HOME_CARD_CLASS = 'min-w-0 rounded-14 bg-bg-3 shadow-card'

interface CardHeadProps {
  title: ReactNode
  meta?: ReactNode
  children?: ReactNode
}

export const CardHead = ({ title, meta, children }: CardHeadProps) => (
  <div className="flex min-h-[30px] min-w-0 items-center gap-2.5 px-5 pt-3.5">
    <h3 className="shrink-0 text-14 font-semibold">{title}</h3>
    {meta && <span className="min-w-0 truncate text-12 text-ink-3">{meta}</span>}
    {children && <span className="ml-auto flex shrink-0 items-center gap-2">{children}</span>}
  </div>
)

interface HomeSectionHeadProps extends Omit<ComponentProps<'div'>, 'title'> {
  title: ReactNode
  /** The page's first section has less space above it. */
  first?: boolean
}

/** The title of a section. Text and controls follow on the same line if there is room. */
export const HomeSectionHead = ({
  title,
  first = false,
  className,
  children,
  ...rest
}: HomeSectionHeadProps) => (
  <div
    className={cn(
      'mb-3 flex min-h-[30px] flex-wrap items-center gap-x-3 gap-y-2',
      first ? 'mt-6' : 'mt-8',
      className,
    )}
    {...rest}
  >
    <h2 className="text-16 font-semibold">{title}</h2>
    {children}
  </div>
)

const ART_SIZES = {
  row: 'size-9 rounded-10',
  bar: 'size-[30px] rounded-sm',
  dialog: 'size-12 rounded-md',
}

interface HomeArtProps {
  /** The drawing to show if there is no picture. */
  art?: string | undefined
  src?: string | null | undefined
  size: keyof typeof ART_SIZES
  children?: ReactNode
}

/** A small picture of an ad, a product or a campaign. */
export const HomeArt = ({ art, src, size, children }: HomeArtProps) => (
  <span
    aria-hidden
    className={cn(
      'relative flex shrink-0 items-center justify-center overflow-hidden bg-glass-2 text-ink-3 inset-shadow-edge',
      ART_SIZES[size],
      !src && drawnArtClass(art),
    )}
  >
    {src ? <TilePicture src={src} alt="" className="size-full object-cover" /> : children}
  </span>
)

interface WillListProps {
  title: string
  icon: IconName
  lines: readonly string[]
  quiet?: boolean
}

/** Lists what a change does, or what it does not touch. */
export const WillList = ({ title, icon, lines, quiet = false }: WillListProps) => (
  <div className="min-w-0">
    <h4 className="text-12 text-ink-3">{title}</h4>
    <ul className="mt-1.5 flex flex-col gap-1.5">
      {lines.map((line) => (
        <li key={line} className={cn('flex gap-2 text-13', quiet && 'text-ink-3')}>
          <Icon
            name={icon}
            size={14}
            className={cn('mt-0.5 shrink-0', !quiet && 'text-green-text')}
          />
          <span className="min-w-0">{line}</span>
        </li>
      ))}
    </ul>
  </div>
)
