import type { BrowserPipe } from '../browser/browser-pipe.ts'
import type { PageSession } from '../page/page-session.ts'
import type { StandardAction } from '../runtime.ts'
import { closePage } from './watch-window.ts'
import type { WindowFrame } from './window-frame.ts'

export interface StandardItem {
  label: string
  /** Shown beside the label; "Mod" is the platform's own key. */
  keys?: string
  /**
   * Whether we have to run the item when its keys are pressed. The browser handles the other keys
   * itself.
   */
  isShortcut?: boolean
  run: () => unknown
}

const CTRL = 2
const META = 4

/**
 * The standard actions of the drawn menu. Actions that are missing here belong to the system's own
 * menu bar, which only the browser can change.
 */
export function standardActions(
  pipe: BrowserPipe,
  page: PageSession,
  frame: WindowFrame,
  about: () => Promise<unknown>,
): Partial<Record<StandardAction, StandardItem>> {
  const command = (name: string) => () =>
    page.send('Input.dispatchKeyEvent', { type: 'rawKeyDown', commands: [name] })
  const isMac = process.platform === 'darwin'
  const modifiers = isMac ? META : CTRL

  /** The browser's zoom can be changed only with its own keys. */
  async function zoom(key: string, code: string, keyCode: number) {
    const codes = { windowsVirtualKeyCode: keyCode, nativeVirtualKeyCode: keyCode }
    const event = { key, code, ...codes, modifiers }
    await page.send('Input.dispatchKeyEvent', { type: 'rawKeyDown', ...event })
    await page.send('Input.dispatchKeyEvent', { type: 'keyUp', ...event })
  }

  async function toggle(windowState: 'fullscreen' | 'maximized' | 'minimized') {
    const { windowState: now } = await frame.read()
    // The browser refuses to minimise or zoom a window while it is in full screen.
    if (now === 'fullscreen' || now === windowState) await frame.change({ windowState: 'normal' })
    if (now !== windowState) await frame.change({ windowState })
  }

  const close = () => closePage(page)
  return {
    about: { label: 'About', run: about },
    quit: { label: 'Quit', keys: 'Mod+Q', isShortcut: true, run: close },
    undo: { label: 'Undo', keys: 'Mod+Z', run: command('undo') },
    redo: { label: 'Redo', keys: 'Mod+Shift+Z', run: command('redo') },
    cut: { label: 'Cut', keys: 'Mod+X', run: command('cut') },
    copy: { label: 'Copy', keys: 'Mod+C', run: command('copy') },
    paste: { label: 'Paste', keys: 'Mod+V', run: command('paste') },
    'paste-and-match-style': {
      label: 'Paste and Match Style',
      keys: 'Mod+Shift+V',
      run: command('pasteAndMatchStyle'),
    },
    delete: { label: 'Delete', run: command('delete') },
    'select-all': { label: 'Select All', keys: 'Mod+A', run: command('selectAll') },
    reload: {
      label: 'Reload',
      keys: 'Mod+R',
      isShortcut: true,
      run: () => page.send('Page.reload'),
    },
    'force-reload': {
      label: 'Force Reload',
      keys: 'Mod+Shift+R',
      isShortcut: true,
      run: () => page.send('Page.reload', { ignoreCache: true }),
    },
    'developer-tools': {
      label: 'Toggle Developer Tools',
      keys: 'F12',
      isShortcut: true,
      run: () => pipe.send('Target.openDevTools', { targetId: page.targetId }),
    },
    'actual-size': { label: 'Actual Size', keys: 'Mod+0', run: () => zoom('0', 'Digit0', 48) },
    'zoom-in': { label: 'Zoom In', keys: 'Mod+=', run: () => zoom('=', 'Equal', 187) },
    'zoom-out': { label: 'Zoom Out', keys: 'Mod+-', run: () => zoom('-', 'Minus', 189) },
    'full-screen': {
      label: 'Toggle Full Screen',
      // On a Mac, F11 shows the desktop, and the browser handles the usual keys itself.
      keys: isMac ? '⌃⌘F' : 'F11',
      isShortcut: !isMac,
      run: () => toggle('fullscreen'),
    },
    minimize: { label: 'Minimize', run: () => toggle('minimized') },
    zoom: { label: 'Zoom', run: () => toggle('maximized') },
    close: { label: 'Close', keys: 'Mod+W', isShortcut: true, run: close },
  }
}
