import { focusArea } from './focus-area.ts'

interface FocusHandlers {
  onOpenAutoFocus?: (event: Event) => void
  onCloseAutoFocus?: (event: Event) => void
}

/** What had the focus when a layer opened, by the layer's element. */
const openers = new WeakMap<EventTarget, Element | null>()
/** The layer in which an opener stood, which may leave it. */
const homes = new WeakMap<Element, Element>()
const LAYER = '[role=dialog], [role=alertdialog]'
/** The lists and cards around an opener, which stay when its row goes. The nearest comes first. */
const places = new WeakMap<Element, readonly Element[]>()
const PLACE = 'ul, [role=table], [role=region], [data-slot=list], [data-slot=card]'

/**
 * Gives the focus back to what had it when a layer opened. The primitives only know a trigger of
 * their own, and most layers are opened by a store.
 */
export const focusBack = ({ onOpenAutoFocus, onCloseAutoFocus }: FocusHandlers) => ({
  onOpenAutoFocus(event: Event) {
    rememberOpener(event)
    onOpenAutoFocus?.(event)
  },
  onCloseAutoFocus(event: Event) {
    onCloseAutoFocus?.(event)
    const opener = event.currentTarget && stillThere(openers.get(event.currentTarget))
    if (event.defaultPrevented || !(opener instanceof HTMLElement)) return
    event.preventDefault()
    if (isTaken(opener)) handOn(opener)
    else focusOn(opener)
  },
})

function focusOn(opener: HTMLElement) {
  if (opener.matches(PLACE) && opener.tabIndex < 0) focusArea(opener)
  // The page stays as it was left.
  else opener.focus({ preventScroll: true })
}

/** A layer that has taken the place of another one opened when nothing had the focus any more. */
function handOn(opener: HTMLElement) {
  const next = document.activeElement?.closest(LAYER)
  if (next && openers.get(next) === document.body) openers.set(next, opener)
}

/** Whatever the layer has led to may have the focus by now. */
function isTaken(opener: HTMLElement) {
  const now = document.activeElement
  return now !== null && now !== document.body && !now.contains(opener)
}

/** For layers that return the focus by themselves but may be replaced by one that they open. */
export function rememberOpener({ currentTarget }: Pick<Event, 'currentTarget'>) {
  if (!currentTarget) return
  const opener = outsideMenus(document.activeElement)
  const home = opener?.closest(LAYER)
  openers.set(currentTarget, opener)
  if (opener && home) homes.set(opener, home)
  else if (opener) places.set(opener, placesAround(opener))
}

/**
 * For layers that leave the page in use. A press beside such a layer leaves nothing with the focus,
 * so the layer's button gets it. What has taken the focus meanwhile, as the search does, keeps it.
 */
export function focusBackIfLost({ currentTarget }: Event) {
  if (document.activeElement !== document.body || !(currentTarget instanceof Element)) return
  const named = document.getElementById(currentTarget.getAttribute('aria-labelledby') ?? '')
  const opener = stillThere(openers.get(currentTarget) ?? named)
  if (opener instanceof HTMLElement) focusOn(opener)
}

function placesAround(element: Element): Element[] {
  const place = element.parentElement?.closest(PLACE)
  return place ? [place, ...placesAround(place)] : []
}

/** A menu closes behind whatever it opens; what had opened it or the button that names it stays. */
function outsideMenus(element: Element | null): Element | null {
  const menu = element?.closest('[role=menu]')
  if (!menu) return element
  const named = document.getElementById(menu.getAttribute('aria-labelledby') ?? '')
  const opener = openers.get(menu) ?? named
  return opener ? outsideMenus(opener) : element
}

/**
 * When the opener has gone meanwhile, the layer in which it stood takes its place, or what had opened
 * that one. On the page, it is the list or the card that its row has left.
 */
function stillThere(element?: Element | null): Element | null | undefined {
  if (!element || element.isConnected) return element
  const layer = homes.get(element) ?? element.closest(LAYER)
  if (!layer) return places.get(element)?.find(({ isConnected }) => isConnected)
  return layer.isConnected ? layer : stillThere(openers.get(layer))
}
