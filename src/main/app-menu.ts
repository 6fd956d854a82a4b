import type { Menu, MenuItem, StandardAction } from '../runtime/runtime.ts'

const CHECK_FOR_UPDATES_LABEL = 'Check for Updates…'

interface MenuOptions {
  appName: string
  platform: string
  packaged: boolean
  checkForUpdates: () => void
}

export function buildMenuTemplate({
  appName,
  platform,
  packaged,
  checkForUpdates,
}: MenuOptions): Menu[] {
  const mac = platform === 'darwin'
  const update: MenuItem = { kind: 'own', label: CHECK_FOR_UPDATES_LABEL, run: checkForUpdates }

  const edit = menu('Edit', [
    ...standard('undo', 'redo'),
    LINE,
    ...standard('cut', 'copy', 'paste'),
    ...(mac ? standard('paste-and-match-style', 'delete') : standard('delete')),
    ...standard('select-all'),
  ])
  const view = menu('View', [
    ...standard('reload', 'force-reload'),
    ...(packaged ? [] : standard('developer-tools')),
    LINE,
    ...standard('actual-size', 'zoom-in', 'zoom-out'),
    LINE,
    ...standard('full-screen'),
  ])

  if (!mac) {
    return [
      menu('File', standard('quit')),
      edit,
      view,
      menu('Window', standard('minimize', 'zoom', 'close')),
      menu('Help', [update]),
    ]
  }
  const application = menu(appName, [
    ...standard('about'),
    LINE,
    update,
    LINE,
    ...standard('services'),
    LINE,
    ...standard('hide', 'hide-others', 'show-all'),
    LINE,
    ...standard('quit'),
  ])
  const window = [...standard('minimize', 'zoom'), LINE, ...standard('bring-all-to-front')]
  return [application, edit, view, menu('Window', window)]
}

const LINE: MenuItem = { kind: 'separator' }

const menu = (label: string, items: MenuItem[]): Menu => ({ label, items })

const standard = (...actions: StandardAction[]) =>
  actions.map((action): MenuItem => ({ kind: 'standard', action }))
