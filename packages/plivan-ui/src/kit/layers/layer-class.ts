import { cn } from '../../lib/cn.ts'
import './layer-motion.css'

/** The closing animation of layers that have none of their own. */
export const layerOutClass = 'data-[state=closed]:animate-[layer-out_150ms_both]'

/**
 * Darkens the page behind a layer that takes the whole window. It cannot be selected: the second
 * press of a double click lands on it and would select all text of the layer.
 */
export const scrimClass = `fixed inset-0 z-50 bg-scrim select-none data-[state=open]:animate-fade-in ${layerOutClass}`

/** Room around a layer, which gets smaller in a low window before the layer has to scroll. */
export const modalScrimClass = cn(
  scrimClass,
  'grid grid-rows-[minmax(16px,64px)_auto_minmax(16px,64px)] content-start justify-items-center overflow-y-auto px-6 *:row-start-2 max-sm:px-2',
)

export const modalSurfaceClass = `relative bg-bg-4 text-14 shadow-modal select-text [--surface:var(--color-bg-4)] outline-none data-[state=open]:animate-modal-in ${layerOutClass}`

/**
 * Aligns the main actions to the right. A first child that is not one of them goes to the left,
 * where the label of a ghost button lines up with the text above.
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
 * Grows out of the trigger's corner, whose position the primitive sets. Above another layer the
 * menu closes at once: while fading, it would still take the Escape key meant for the layer below.
 * Closing needs an animation even then, because without one that ends, the menu would stay if the
 * other layer opened while it was fading.
 */
export const menuAnimationClass = cn(
  'data-[state=open]:animate-pop-in',
  layerOutClass,
  'data-[state=closed]:[:root:has(:is([role=dialog],[role=alertdialog])[data-state=open])_&]:[animation-duration:1ms]',
)

/**
 * For the element around a popover or a menu. It covers the window and takes the press that closes
 * the layer, so that the press does not reach what lies behind it. Unlike a modal layer, it leaves
 * the page usable for screen readers and shortcuts.
 */
export const pressShieldClass =
  'pointer-events-auto fixed inset-0 z-50 not-[:has(>*>[data-state=open])]:animate-[shield-out_150ms]'

export const menuSurfaceClass = 'rounded-md bg-pop shadow-pop backdrop-blur-frost'
