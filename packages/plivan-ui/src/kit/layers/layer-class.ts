import { cn } from '../../lib/cn.ts'
import './layer-motion.css'

/** The default closing animation of layers. */
export const layerOutClass = 'data-[state=closed]:animate-[layer-out_150ms_both]'

/**
 * Darkens the page behind a layer that covers the whole window. It cannot be selected, because the
 * second press of a double click lands on it and would select all text of the layer.
 */
export const scrimClass = `fixed inset-0 z-50 bg-scrim select-none data-[state=open]:animate-fade-in ${layerOutClass}`

/** The space around a layer. In a short window, it shrinks before the layer has to scroll. */
export const modalScrimClass = cn(
  scrimClass,
  'grid grid-rows-[minmax(16px,64px)_auto_minmax(16px,64px)] content-start justify-items-center overflow-y-auto px-6 *:row-start-2 max-sm:px-2',
)

export const modalSurfaceClass = `relative bg-bg-4 text-14 shadow-modal select-text [--surface:var(--color-bg-4)] outline-none data-[state=open]:animate-modal-in ${layerOutClass}`

/**
 * Aligns the main actions to the right. Any other first child is aligned to the left, where the
 * label of a ghost button lines up with the text above.
 */
export const modalFooterClass = cn(
  '-mt-1 flex flex-wrap items-center justify-end gap-2',
  '[&>:first-child:not([data-variant=primary],[data-variant=gen])]:mr-auto',
  '[&>[data-variant=ghost]:first-child]:-ml-4 [&>[data-variant=ghost][data-size=sm]:first-child]:-ml-3',
)

/** The "x" at the top right of a layer. Each layer sets its size and glyph. */
export const layerCloseClass =
  'inline-flex shrink-0 items-center justify-center rounded-sm text-ink-2 transition-colors duration-micro hover:bg-glass-2 hover:text-ink-1 disabled:pointer-events-none'

/**
 * Grows out of the corner at the trigger. Above another layer the menu closes within 1 ms, because
 * a fading menu would still take the Escape key meant for the layer below. The animation is
 * shortened, not removed: if another layer opened while the menu was fading, the end of the
 * animation would never be reported and the menu would stay.
 */
export const menuAnimationClass = cn(
  'data-[state=open]:animate-pop-in',
  layerOutClass,
  'data-[state=closed]:[:root:has(:is([role=dialog],[role=alertdialog])[data-state=open])_&]:[animation-duration:1ms]',
)

/**
 * For the element around a popover or a menu. It covers the window and takes the press that closes
 * the layer, so that the press does not reach the page. Unlike a modal layer, it leaves the page
 * usable for screen readers and shortcuts.
 */
export const pressShieldClass =
  'pointer-events-auto fixed inset-0 z-50 not-[:has(>*>[data-state=open])]:animate-[shield-out_150ms]'

export const menuSurfaceClass = 'rounded-md bg-pop shadow-pop backdrop-blur-frost'
