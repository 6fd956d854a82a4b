import { expect, test } from 'vitest'
import type { MenuItem } from '../runtime/runtime.ts'
import { buildMenuTemplate } from './app-menu.ts'

const labelOf = (item: MenuItem) =>
  item.kind === 'standard' ? item.action : item.kind === 'own' ? item.label : '-'

function menus(platform: string, packaged: boolean) {
  const template = buildMenuTemplate({ appName: 'Shop', platform, packaged, checkForUpdates() {} })
  return template.map(({ label, items }) => `${label}: ${items.map(labelOf).join(' ')}`)
}

test('macOS has a menu with the application’s name', () => {
  expect(menus('darwin', true)).toEqual([
    'Shop: about - Check for Updates… - services - hide hide-others show-all - quit',
    'Edit: undo redo - cut copy paste paste-and-match-style delete select-all',
    'View: reload force-reload - actual-size zoom-in zoom-out - full-screen',
    'Window: minimize zoom - bring-all-to-front',
  ])
})

test('elsewhere updates are under Help, and only developers get their tools', () => {
  expect(menus('linux', false)).toEqual([
    'File: quit',
    'Edit: undo redo - cut copy paste delete select-all',
    'View: reload force-reload developer-tools - actual-size zoom-in zoom-out - full-screen',
    'Window: minimize zoom close',
    'Help: Check for Updates…',
  ])
  expect(menus('win32', true).join()).not.toContain('developer-tools')
})
