import { expect, test, vi } from 'vitest'
import type { MenuItem } from '../runtime.ts'
import { drawMenu } from './draw-menu.ts'

test('items without an effect on this system disappear, and so do leftover separators', async () => {
  const quit = vi.fn<() => Promise<void>>()
  const own = vi.fn<() => void>()
  const items: MenuItem[] = [
    { kind: 'standard', action: 'services' },
    { kind: 'separator' },
    { kind: 'own', label: 'Update', run: own },
    { kind: 'separator' },
    { kind: 'standard', action: 'hide' },
    { kind: 'separator' },
    { kind: 'standard', action: 'quit' },
    { kind: 'separator' },
  ]
  const standard = { quit: { label: 'Quit', keys: 'Mod+Q', isShortcut: true, run: quit } }
  const menu = drawMenu([{ label: 'File', items }], standard, 'linux')

  expect(menu.drawn).toEqual([
    {
      label: 'File',
      items: [
        { id: 0, label: 'Update', keys: '', isShortcut: false },
        null,
        { id: 1, label: 'Quit', keys: 'Ctrl+Q', isShortcut: true },
      ],
    },
  ])
  await menu.run(1)
  expect(quit).toHaveBeenCalledOnce()
  expect(own).not.toHaveBeenCalled()
})
