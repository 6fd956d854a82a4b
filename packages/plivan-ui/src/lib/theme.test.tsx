import { afterEach, expect, test } from 'vitest'
import { PLIVAN_MERGE_DURATIONS, PLIVAN_MERGE_THEME } from './cn.ts'
import { initTheme, setAppearance, THEME_STORAGE_KEY } from './theme.ts'

const styles = Object.values(
  import.meta.glob<string>('../styles/*.css', { query: '?raw', import: 'default', eager: true }),
).join('\n')

afterEach(() => localStorage.clear())

test.each([
  [null, 'dark'],
  ['light', 'light'],
  ['Light', 'dark'],
  ['sepia', 'dark'],
])('the stored appearance %s starts as %s', (stored, appearance) => {
  if (stored) localStorage.setItem(THEME_STORAGE_KEY, stored)
  document.documentElement.className = 'dark'
  expect(initTheme()).toBe(appearance)
  expect(document.documentElement.className).toBe(appearance)
  expect(document.documentElement.style.colorScheme).toBe(appearance)
})

test('the next start uses the chosen appearance', () => {
  setAppearance('light')
  expect(initTheme()).toBe('light')
})

test('a printed page is light, and the window is dark again afterwards', () => {
  initTheme()
  dispatchEvent(new Event('beforeprint'))
  expect(document.documentElement.className).toBe('light')
  dispatchEvent(new Event('afterprint'))
  expect(document.documentElement.className).toBe('dark')
})

test('the stylesheets define every scale name that `cn` knows', () => {
  const { blur, ...theme } = PLIVAN_MERGE_THEME
  const missing = Object.entries({ ...theme, 'transition-duration': PLIVAN_MERGE_DURATIONS })
    .flatMap(([group, names]) => names.map((name) => `--${group}-${name}:`))
    .filter((value) => !styles.includes(`  ${value}`))
  expect(missing).toEqual([])
  expect(styles).toContain(`@utility backdrop-blur-${blur[0]}`)
})
