/** Keys that open, save or print something in the browser when pressed with Ctrl. */
const BROWSER_KEYS = new Set(['n', 't', 'h', 'j', 'u', 'o', 'p', 's'])
const INSPECTOR_KEYS = new Set(['i', 'c'])
/** F1 opens the browser's help; F7 asks whether to move through the page with a text cursor. */
const FUNCTION_KEYS = new Set(['f1', 'f7'])

const TEXT_FIELDS = 'input, textarea, [contenteditable]:not([contenteditable="false"])'

/**
 * Makes a browser window behave like an application's: Alt opens the menu, and the browser's own
 * keys do nothing.
 */
export function watchKeys(developerTools: boolean, openMenu: () => void) {
  let altAlone = false

  window.addEventListener(
    'keydown',
    (event) => {
      const isAlt = event.key === 'Alt' && !event.repeat
      // Shift and Alt together switch the keyboard's language.
      altAlone = isAlt && !event.shiftKey
      if (isAlt || opensBrowserPart(event, developerTools)) event.preventDefault()
    },
    true,
  )
  window.addEventListener(
    'keyup',
    (event) => {
      if (event.key !== 'Alt' || !altAlone) return
      altAlone = false
      event.preventDefault()
      openMenu()
    },
    true,
  )
  // With a click or a switch to another window in between, Alt was not pressed alone.
  for (const type of ['pointerdown', 'blur']) {
    window.addEventListener(type, () => (altAlone = false), true)
  }
  window.addEventListener('contextmenu', (event) => {
    const [target] = event.composedPath()
    if (!(target instanceof Element && target.closest(TEXT_FIELDS))) event.preventDefault()
  })
}

export function opensBrowserPart(
  event: Pick<KeyboardEvent, 'key' | 'ctrlKey' | 'metaKey' | 'shiftKey' | 'altKey'>,
  developerTools: boolean,
) {
  const { altKey: alt, shiftKey: shift } = event
  const key = event.key.toLowerCase()
  const ctrl = event.ctrlKey || event.metaKey
  // Ctrl and Alt together type letters on some keyboards.
  const command = ctrl && !alt
  if (key === 'f12' || (command && shift && INSPECTOR_KEYS.has(key))) return !developerTools
  // On a Mac, Command and H hide the application.
  if (event.metaKey && !shift && key === 'h') return false
  if (ctrl) return command && (BROWSER_KEYS.has(key) || (shift && key === 'delete'))
  // Shift+Escape shows the browser's processes. Shift+Alt+letter opens its tabs and reading view.
  return FUNCTION_KEYS.has(key) || (shift && (key === 'escape' || (alt && /^[a-z]$/.test(key))))
}
