import type { Menu, MenuItem, StandardAction } from '../runtime.ts'
import type { DrawnItem, DrawnMenu } from '../wire.ts'
import type { StandardItem } from './standard-actions.ts'

type Standard = Partial<Record<StandardAction, StandardItem>>

/** Numbers the menu items for the page, which draws them, and keeps the action of each number. */
export function drawMenu(menus: Menu[], standard: Standard, platform = process.platform) {
  const actions: (() => unknown)[] = []

  function drawItem(item: MenuItem): (DrawnItem | null)[] {
    if (item.kind === 'separator') return [null]
    const known: StandardItem | undefined = item.kind === 'standard' ? standard[item.action] : item
    if (!known) return []
    const { label, keys = '', isShortcut = false, run } = known
    return [{ id: actions.push(run) - 1, label, keys: keyLabel(keys, platform), isShortcut }]
  }

  return {
    drawn: menus.map(({ label, items }): DrawnMenu => ({
      label,
      items: withoutStrayLines(items.flatMap(drawItem)),
    })),
    async run(id: number) {
      await actions[id]?.()
    },
  }
}

const keyLabel = (keys: string, platform: string) =>
  platform === 'darwin'
    ? keys.replace('Mod+', '⌘').replace('Shift+', '⇧')
    : keys.replace('Mod+', 'Ctrl+')

/** Removes separators that divide nothing because items were left out. */
const withoutStrayLines = (rows: DrawnMenu['items']) =>
  rows.filter(
    (row, at) => row !== null || (at > 0 && rows[at - 1] !== null && rows.slice(at).some(Boolean)),
  )
