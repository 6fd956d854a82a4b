import { Dialog } from 'radix-ui'
import { type KeyboardEvent, useEffect, useRef } from 'react'
import { usePlatform } from '../../frame/use-face.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { focusDialog } from '../../kit/layers/dialog.tsx'
import { focusBack } from '../../kit/layers/focus-back.ts'
import { WindowContent } from '../../kit/layers/window-open.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { cn } from '../../lib/cn.ts'
import { TourBar } from './tour-bar.tsx'
import { tourCopy } from './tour-copy.ts'
import { type Box, CARD_WIDTH, type CardPosition, type Place, px } from './tour-placement.ts'
import { chapterLabel, tourSteps } from './tour-steps.ts'
import type { TourEngine, TourView } from './use-tour-engine.ts'
import './tour.css'

const COPY = tourCopy.card

interface TourOverlayProps {
  engine: TourEngine
  view: TourView
}

/** Dims the window around one element of the page and explains what it is for. */
export function TourOverlay({ engine, view }: TourOverlayProps) {
  const { step, resolved, index, spot, anchorFound, between } = view

  function walk({ key, repeat }: KeyboardEvent) {
    if (repeat) return
    if (key === 'ArrowRight') engine.next()
    if (key === 'ArrowLeft') engine.back()
  }

  return (
    <Dialog.Root open onOpenChange={() => engine.end('closed_card')}>
      <Dialog.Portal>
        <Dialog.Content
          data-testid="tour"
          data-chapter={step.chapter}
          data-step={index + 1}
          data-first={resolved.first || undefined}
          onKeyDown={walk}
          // A click outside the buttons does not move the focus.
          onMouseDown={(event) => event.preventDefault()}
          onInteractOutside={(event) => event.preventDefault()}
          className="fixed inset-0 z-50 animate-fade-in overflow-hidden outline-none"
          {...focusBack({ onOpenAutoFocus: focusDialog })}
        >
          <WindowContent>
            <div data-testid="tour-block" className="absolute inset-0" />
            <div
              key={String(between)}
              data-testid="tour-spot"
              data-anchor={anchorFound ? 'found' : 'missing'}
              data-between={between}
              className="tour-spot pointer-events-none absolute rounded-md transition-[left,top,width,height] duration-[280ms] motion-reduce:transition-none"
              style={{ left: px(spot.l), top: px(spot.t), width: px(spot.w), height: px(spot.h) }}
            />
            <TourCard engine={engine} view={view} />
            <TourBar engine={engine} index={index} />
          </WindowContent>
        </Dialog.Content>
      </Dialog.Portal>
    </Dialog.Root>
  )
}

/** The position of the pointer, on the card's edge that faces the spot. */
const POINTERS: Record<Place, string> = {
  right: '-left-[5px]',
  left: '-right-[5px]',
  bottom: '-top-[5px]',
  top: '-bottom-[5px]',
}

/**
 * Places the pointer near the card's corner, or further along if the card was moved to stay inside
 * the window.
 */
function pointerStyle({ x, y, place }: CardPosition, spot: Box) {
  const along = (from: number, shift: number, most: number) =>
    Math.min(most, from + Math.max(0, shift))
  return place === 'right' || place === 'left'
    ? { top: along(22, spot.t - y, 120) }
    : { left: along(24, spot.l - x, CARD_WIDTH - 34) }
}

function TourCard({ engine, view }: TourOverlayProps) {
  const { step, resolved, index, card, placed, between } = view
  const platform = usePlatform()
  const count = tourSteps(platform).length
  const isLast = index === count - 1
  const isShown = placed && card !== null
  const next = useRef<HTMLButtonElement>(null)
  useEffect(() => {
    if (isShown) next.current?.focus()
  }, [isShown, index])

  return (
    <div
      ref={engine.cardRef}
      data-testid="tour-card"
      data-place={isShown ? card.place : undefined}
      className={cn(
        'absolute rounded-14 bg-bg-5 px-4 pt-3.5 pb-4 shadow-pop [--surface:var(--color-bg-5)]',
        // Until its position is known, the card is invisible and only measured. It keeps the focus.
        isShown ? 'animate-pop-in' : 'pointer-events-none opacity-0',
        between && 'opacity-0 transition-opacity duration-micro',
      )}
      style={{ width: CARD_WIDTH, left: px(isShown ? card.x : 0), top: px(isShown ? card.y : 0) }}
    >
      {isShown && (
        <span
          aria-hidden
          className={cn('absolute size-2.5 rotate-45 bg-bg-5', POINTERS[card.place])}
          style={pointerStyle(card, view.spot)}
        />
      )}
      <p
        data-testid="tour-chapter"
        className="flex h-6 items-center gap-1.5 text-12 font-medium text-blue-text"
      >
        <Icon name="flag" size={14} />
        {chapterLabel(step.chapter, platform)}
      </p>
      <Dialog.Title data-testid="tour-title" className="mt-2 text-16 font-semibold text-balance">
        {resolved.title}
      </Dialog.Title>
      <Dialog.Description data-testid="tour-text" className="mt-0.5 text-13 text-ink-2">
        {resolved.text}
      </Dialog.Description>
      <div className="mt-3.5 flex items-center gap-2">
        <span data-testid="tour-count" className="mr-auto text-12 text-ink-3 tabular-nums">
          {COPY.count(index + 1, count)}
        </span>
        {!isLast && (
          <Button
            size="sm"
            variant="ghost"
            data-testid="tour-skip"
            onClick={() => engine.end('skipped')}
          >
            {COPY.skip}
          </Button>
        )}
        {index > 0 && (
          <Button size="sm" data-testid="tour-back" onClick={engine.back}>
            {COPY.back}
          </Button>
        )}
        <Button
          ref={next}
          size="sm"
          variant={isLast ? 'gen' : 'primary'}
          data-testid="tour-next"
          onClick={engine.next}
        >
          {isLast ? COPY.finish : COPY.next}
        </Button>
      </div>
      <Button
        size="icon-xs"
        variant="ghost"
        aria-label={COPY.end}
        title={COPY.end}
        data-testid="tour-finish"
        onClick={() => engine.end('closed_card')}
        className="absolute top-3 right-2.5"
      >
        <Icon name="x" />
      </Button>
    </div>
  )
}
