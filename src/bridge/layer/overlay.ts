import styles from './overlay.css?inline'

const STOPPED_EVENTS = [
  'pointerdown',
  'pointerup',
  'mousedown',
  'mouseup',
  'click',
  'auxclick',
  'contextmenu',
  'focusin',
  'focusout',
  'keydown',
  'keyup',
]

interface OverlayOptions {
  label: string
  /** Returns the overlay's whole content. Called for each redraw. */
  draw: () => Element[]
  /** Called with the `data-at` of the pressed element, or with null when the press hit none. */
  onPress: (at: string | null) => void
  onHover?: (at: string) => void
  onKey: (key: string) => void
}

/** The open overlays. Only the last one receives events. */
let open: Element[] = []

/**
 * Opens a layer above everything, including the page's own dialogs. It stops all events, which
 * would otherwise close the page's menus or move its focus, so it has to find the pressed element
 * itself.
 */
export function openOverlay({ label, draw, onPress, onHover, onKey }: OverlayOptions) {
  const dialog = document.createElement('dialog')
  const host = document.createElement('div')
  const shadow = host.attachShadow({ mode: 'closed' })
  const sheet = new CSSStyleSheet()
  sheet.replaceSync(styles)
  shadow.adoptedStyleSheets = [sheet]
  dialog.ariaLabel = label
  dialog.style.cssText =
    'all: initial; position: fixed; inset: 0; width: 100vw; height: 100vh; color-scheme: inherit'
  dialog.append(host)

  const redraw = () => shadow.replaceChildren(...draw())

  const elementAt = ({ clientX, clientY }: MouseEvent) =>
    shadow.elementFromPoint(clientX, clientY)?.closest<HTMLElement>('[data-at]')?.dataset.at ?? null

  function stop(event: Event) {
    if (open.at(-1) !== dialog) return
    event.stopImmediatePropagation()
    event.preventDefault()
    if (event instanceof KeyboardEvent && event.type === 'keydown') onKey(event.key)
    if (event instanceof MouseEvent && event.type === 'click') onPress(elementAt(event))
  }

  function hover(event: PointerEvent) {
    if (open.at(-1) !== dialog) return
    const at = elementAt(event)
    if (at !== null) onHover?.(at)
  }

  for (const type of STOPPED_EVENTS) window.addEventListener(type, stop, true)
  window.addEventListener('pointermove', hover, true)
  open = [...open, dialog]
  redraw()
  document.documentElement.append(dialog)
  dialog.showModal()

  return {
    redraw,
    close() {
      open = open.filter((other) => other !== dialog)
      dialog.close()
      dialog.remove()
      for (const type of STOPPED_EVENTS) window.removeEventListener(type, stop, true)
      window.removeEventListener('pointermove', hover, true)
    },
  }
}

export function element(
  tag: string,
  attributes: Record<string, string>,
  ...content: (Node | string)[]
) {
  const made = document.createElement(tag)
  for (const [name, value] of Object.entries(attributes)) made.setAttribute(name, value)
  made.append(...content)
  return made
}
