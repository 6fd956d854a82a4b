import { useSyncExternalStore } from 'react'

export type Appearance = 'dark' | 'light'

/** The page's boot script reads the same key, so that the first frame has the right colours. */
export const THEME_STORAGE_KEY = 'marketing-plivan:appearance'
export const THEME_COLOUR: Record<Appearance, string> = { dark: '#0a0a0a', light: '#f4f5f7' }

const listeners = new Set<() => void>()
let current: Appearance = 'dark'

/** Call this once, before the first component is rendered. */
export function initTheme(): Appearance {
  current = storedAppearance()
  // Pages are always printed in light colours.
  addEventListener('beforeprint', () => applyTheme('light'))
  addEventListener('afterprint', () => applyTheme(current))
  return applyTheme(current)
}

export function setAppearance(appearance: Appearance) {
  try {
    localStorage.setItem(THEME_STORAGE_KEY, appearance)
  } catch {
    // If the storage is full or blocked, the choice lasts until the window closes.
  }
  current = applyTheme(appearance)
  for (const listener of listeners) listener()
}

export const useAppearance = () =>
  useSyncExternalStore(
    (onChange) => {
      listeners.add(onChange)
      return () => listeners.delete(onChange)
    },
    () => current,
    () => 'dark' as const,
  )

/** Applies an appearance to a document. */
export function applyTheme(theme: Appearance, root = document.documentElement): Appearance {
  root.classList.toggle('dark', theme === 'dark')
  root.classList.toggle('light', theme === 'light')
  root.style.colorScheme = theme
  root.ownerDocument
    .querySelector('meta[name="theme-color"]')
    ?.setAttribute('content', THEME_COLOUR[theme])
  return theme
}

function storedAppearance(): Appearance {
  try {
    return localStorage.getItem(THEME_STORAGE_KEY) === 'light' ? 'light' : 'dark'
  } catch {
    return 'dark'
  }
}
