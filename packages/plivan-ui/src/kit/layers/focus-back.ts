import { focusArea } from './focus-area.ts'

interface FocusHandlers {
  onOpenAutoFocus?: (event: Event) => void
  onCloseAutoFocus?: (event: Event) => void
}

/** The element that had the focus when a layer opened, by the layer's element. */
const openers = new WeakMap<EventTarget, Element | null>()
/** The layer that contained an opener, remembered in case the opener is removed. */
const homes = new WeakMap<Element, Element>()
export const LAYER = '[role=dialog], [role=alertdialog]'
/** The lists and cards around an opener, nearest first. They remain if the opener's row is removed. */
const places = new WeakMap<Element, readonly Element[]>()
const PLACE = 'ul, [role=table], [role=region], [data-slot=list], [data-slot=card]'

/**
 * Returns the focus to the element that had it when a layer opened. The primitives only do so for
 * their own triggers, but most layers are opened by a store.
 */
export const focusBack = ({ onOpenAutoFocus, onCloseAutoFocus }: FocusHandlers) => ({
  onOpenAutoFocus(event: Event) {
    rememberOpener(event)
    onOpenAutoFocus?.(event)
  },
  onCloseAutoFocus(event: Event) {
    onCloseAutoFocus?.(event)
    const opener = event.currentTarget && survivingOpener(openers.get(event.currentTarget))
    if (event.defaultPrevented || !(opener instanceof HTMLElement)) return
    event.preventDefault()
    if (isTaken(opener)) handOn(opener)
    else focusOn(opener)
  },
})

function focusOn(opener: HTMLElement) {
  if (opener.matches(PLACE) && opener.tabIndex < 0) focusArea(opener)
  // Keeps the scroll position.
  else opener.focus({ preventScroll: true })
}

/**
 * A layer that replaces another one opens while nothing is focused, so it takes over the previous
 * layer's opener.
 */
function handOn(opener: HTMLElement) {
  const next = document.activeElement?.closest(LAYER)
  if (next && openers.get(next) === document.body) openers.set(next, opener)
}

/** Whether something else, such as a layer opened from this one, already has the focus. */
function isTaken(opener: HTMLElement) {
  const now = document.activeElement
  return now !== null && now !== document.body && !now.contains(opener)
}

/** For layers that return the focus themselves but may be replaced by a layer that they open. */
export function rememberOpener({ currentTarget }: Pick<Event, 'currentTarget'>) {
  if (!currentTarget) return
  const opener = outsideMenus(document.activeElement)
  const home = opener?.closest(LAYER)
  openers.set(currentTarget, opener)
  if (opener && home) homes.set(opener, home)
  else if (opener) places.set(opener, placesAround(opener))
}

/**
 * For layers that leave the page usable. A press outside such a layer leaves nothing focused, so
 * the focus returns to the button that opened it. An element that has taken the focus in the
 * meantime, such as the search, keeps it.
 */
export function focusBackIfLost({ currentTarget }: Event) {
  if (document.activeElement !== document.body || !(currentTarget instanceof Element)) return
  const named = document.getElementById(currentTarget.getAttribute('aria-labelledby') ?? '')
  const opener = survivingOpener(openers.get(currentTarget) ?? named)
  if (opener instanceof HTMLElement) focusOn(opener)
}

function placesAround(element: Element): Element[] {
  const place = element.parentElement?.closest(PLACE)
  return place ? [place, ...placesAround(place)] : []
}

/**
 * A menu closes when one of its items opens a layer, so this returns the element that opened the
 * menu, or the button that labels it.
 */
function outsideMenus(element: Element | null): Element | null {
  const menu = element?.closest('[role=menu]')
  if (!menu) return element
  const named = document.getElementById(menu.getAttribute('aria-labelledby') ?? '')
  const opener = openers.get(menu) ?? named
  return opener ? outsideMenus(opener) : element
}

/**
 * If the opener has been removed, returns the layer that contained it, or else that layer's own
 * opener. For an opener directly on the page, returns the nearest remaining list or card.
 */
function survivingOpener(element?: Element | null): Element | null | undefined {
  if (!element || element.isConnected) return element
  const layer = homes.get(element) ?? element.closest(LAYER)
  if (!layer) return places.get(element)?.find(({ isConnected }) => isConnected)
  return layer.isConnected ? layer : survivingOpener(openers.get(layer))
}
