/** The browser's own commands that would open, save or print something beside the page. */
const BROWSER_KEYS = new Set(['n', 't', 'h', 'j', 'u', 'o', 'p', 's'])

const TEXT_FIELDS = 'input, textarea, [contenteditable]:not([contenteditable="false"])'

/** Makes a browser window behave like an application's: Alt opens the menu, odd keys do nothing. */
export function watchKeys(developerTools: boolean, openMenu: () => void) {
  let altAlone = false

  window.addEventListener(
    'keydown',
    (event) => {
      altAlone = event.key === 'Alt' && !event.repeat
      if (altAlone || opensBrowserPart(event, developerTools)) event.preventDefault()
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
  // Alt and a click belong together, as do Alt and a switch to another window.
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
  const key = event.key.toLowerCase()
  const command = (event.ctrlKey || event.metaKey) && !event.altKey
  const inspects = key === 'f12' || (command && event.shiftKey && key === 'i')
  return inspects ? !developerTools : command && BROWSER_KEYS.has(key)
}
