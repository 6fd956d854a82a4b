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
  /** Draws the whole content anew. */
  draw: () => Element[]
  /** The pressed element that carries a `data-at`, or null for a press beside all of them. */
  onPress: (at: string | null) => void
  onHover?: (at: string) => void
  onKey: (key: string) => void
}

/** Those that are open. Only the last one hears what the operator does. */
let open: Element[] = []

/**
 * A layer above everything, the page's own dialogs included. It keeps all events to itself, else
 * the page would close its menus and move its focus; so it finds out by itself what was pressed.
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
