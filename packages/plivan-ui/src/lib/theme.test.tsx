import { afterEach, expect, test } from 'vitest'
import { PLIVAN_MERGE_DURATIONS, PLIVAN_MERGE_THEME } from './cn.ts'
import { initTheme, setAppearance, THEME_STORAGE_KEY } from './theme.ts'
import styles from '../styles.css?raw'

afterEach(() => localStorage.clear())

test.each([
  [null, 'dark'],
  ['light', 'light'],
  ['Light', 'dark'],
  ['sepia', 'dark'],
])('a stored %s starts %s', (stored, appearance) => {
  if (stored) localStorage.setItem(THEME_STORAGE_KEY, stored)
  document.documentElement.className = 'dark'
  expect(initTheme()).toBe(appearance)
  expect(document.documentElement.className).toBe(appearance)
  expect(document.documentElement.style.colorScheme).toBe(appearance)
})

test('the choice is there after the next start', () => {
  setAppearance('light')
  expect(initTheme()).toBe('light')
})

test('every scale name of the merger has its value in the stylesheet', () => {
  const { blur, ...theme } = PLIVAN_MERGE_THEME
  const missing = Object.entries({ ...theme, 'transition-duration': PLIVAN_MERGE_DURATIONS })
    .flatMap(([group, names]) => names.map((name) => `--${group}-${name}:`))
    .filter((value) => !styles.includes(`  ${value}`))
  expect(missing).toEqual([])
  expect(styles).toContain(`@utility backdrop-blur-${blur[0]}`)
})
