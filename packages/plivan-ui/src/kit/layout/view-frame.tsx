import type { ComponentProps, CSSProperties, ReactNode } from 'react'
import { cn } from '../../lib/cn.ts'
import { Button } from '../buttons/button.tsx'
import { MEDIA_COPY } from '../copy/media-copy.ts'
import {
  DialogClose,
  DialogContent,
  DialogDescription,
  DialogTitle,
  focusDialog,
} from '../layers/dialog.tsx'
import { Icon } from '../look/icon.tsx'
import type { ViewWalk } from '../watch/view-keys.ts'

const COPY = MEDIA_COPY.view

/**
 * The dialog that shows one video or picture, with its details and actions at the side, or below it
 * in narrow windows.
 */
export const ViewLayout = ({ className, ...rest }: ComponentProps<typeof DialogContent>) => (
  <DialogContent
    size="2xl"
    flush
    showClose={false}
    onOpenAutoFocus={focusDialog}
    // In narrow windows the dialog grows with its content, and the window scrolls.
    className={cn('h-max min-[860px]:h-[min(860px,100vh-56px)]', className)}
    {...rest}
  />
)

interface ViewHeadProps {
  title: ReactNode
  sub?: ReactNode
  walk?: ViewWalk
}

export const ViewHead = ({ title, sub, walk }: ViewHeadProps) => (
  <div data-slot="view-head" className="flex h-[58px] shrink-0 items-center gap-2.5 pr-3 pl-5">
    <DialogTitle dir="auto" className="truncate text-left text-16">
      {title}
    </DialogTitle>
    {sub && <DialogDescription className="shrink-0">{sub}</DialogDescription>}
    <div className="ml-auto flex shrink-0 items-center gap-1">
      {walk && <Walk {...walk} />}
      <DialogClose asChild>
        <Button
          variant="ghost"
          size="icon-sm"
          aria-label={COPY.close}
          title={`${COPY.close} (Esc)`}
        >
          <Icon name="x" className="size-4!" />
        </Button>
      </DialogClose>
    </div>
  </div>
)

const Walk = ({ index, total, onPrev, onNext }: ViewWalk) => (
  <>
    <span className="mr-2 text-13 text-ink-3 tabular-nums">{COPY.place(index, total)}</span>
    <WalkButton icon="chevron-left" label={COPY.previous} onClick={onPrev} />
    <WalkButton icon="chevron-right" label={COPY.next} onClick={onNext} />
    <span className="mx-2 h-4 w-px bg-line-2" />
  </>
)

interface WalkButtonProps {
  icon: 'chevron-left' | 'chevron-right'
  label: string
  onClick?: () => void
}

/** Stays focusable at the end of the list, where a disabled button would lose the focus. */
const WalkButton = ({ icon, label, onClick }: WalkButtonProps) => (
  <Button
    variant="ghost"
    size="icon-sm"
    aria-label={label}
    title={label}
    aria-disabled={!onClick}
    onClick={onClick}
  >
    <Icon name={icon} />
  </Button>
)

export const ViewBody = ({ className, ...rest }: ComponentProps<'div'>) => (
  <div
    data-slot="view-body"
    className={cn('flex min-h-0 flex-1 max-[860px]:flex-col', className)}
    {...rest}
  />
)

type ViewStageProps = ComponentProps<'div'> & {
  /** Shown below the media, such as the player's controls or a line of text. */
  foot?: ReactNode
  /** How many media are shown side by side. */
  media?: 1 | 2
}

export const ViewStage = ({ foot, media = 1, className, children, ...rest }: ViewStageProps) => (
  <div
    data-slot="view-stage"
    className={cn(
      'mb-2 ml-2 flex min-w-0 flex-1 flex-col gap-3 rounded-10 bg-bg-1 p-5 pb-3 [--surface:var(--color-bg-1)]',
      'max-[860px]:mx-2 max-[860px]:h-[min(560px,80vh)] max-[860px]:flex-none',
      className,
    )}
    {...rest}
  >
    <div
      className="[container-type:size] flex min-h-0 flex-1 items-center justify-center gap-5"
      style={frameWidths(media)}
    >
      {children}
    </div>
    {foot}
  </div>
)

type StageStyle = CSSProperties & Record<`--${string}`, string>

const frameWidths = (media: number): StageStyle => ({
  '--media-room': `calc((100cqw - ${20 * (media - 1)}px) / ${media})`,
})

type ViewMediaProps = ComponentProps<'div'> & {
  /** Width divided by height. */
  ratio: number
}

/** Shows a video or a picture as large as the stage allows, in its own aspect ratio. */
export const ViewMedia = ({ ratio, className, style, ...rest }: ViewMediaProps) => (
  <div
    data-slot="view-media"
    className={cn('relative shrink-0 overflow-hidden rounded-md bg-black', className)}
    style={{
      aspectRatio: ratio,
      // If the width is a multiple of 9 px, the height of a 9:16 video is a whole number too.
      width: `round(down, min(var(--media-room), ${ratio} * 100cqh), 9px)`,
      ...style,
    }}
    {...rest}
  />
)

type ViewSideProps = ComponentProps<'div'> & {
  /** Stays visible while the rest scrolls. */
  foot?: ReactNode
}

export const ViewSide = ({ foot, className, children, ...rest }: ViewSideProps) => (
  <div
    data-slot="view-side"
    className="flex w-85 shrink-0 flex-col max-[860px]:w-full max-[860px]:shrink"
  >
    <div
      className={cn(
        // Keeps the content equally wide with and without a scrollbar.
        'flex min-h-0 flex-1 [scrollbar-gutter:stable] flex-col gap-5 overflow-y-auto pt-1.5 pr-3 pb-5 pl-5',
        className,
      )}
      {...rest}
    >
      {children}
    </div>
    {foot && <div className="shrink-0 px-5 py-4 shadow-hairline-t">{foot}</div>}
  </div>
)

interface SideSectionProps {
  title: string
  children: ReactNode
}

/** A section of the side panel with its own heading. */
export const SideSection = ({ title, children }: SideSectionProps) => (
  <section data-slot="side-section" aria-label={title} className="flex flex-col gap-2">
    <h3 className="text-13 font-semibold text-ink-1">{title}</h3>
    {children}
  </section>
)
