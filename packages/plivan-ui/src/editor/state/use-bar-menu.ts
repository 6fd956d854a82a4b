import { type MouseEvent, useState } from 'react'
import type { Target } from '../document/split-trim.ts'
import type { EditorSession } from '../use-session.ts'

/** The menu that a right click opened. */
export interface OpenMenu {
  /** Where the pointer was, in px of the window. */
  at: { x: number; y: number }
  target: Target
  /** The playhead's time when the menu opened, in seconds. */
  seconds: number
}

/** Opens the context menu for an item on the timeline or the stage, and selects that item. */
export function useBarMenu({ editor, live, isReady, isCropping, isPicture }: EditorSession) {
  const [menu, setMenu] = useState<OpenMenu | null>(null)

  function open({ clientX: x, clientY: y }: MouseEvent, target: Target) {
    const { player, paused } = live
    if (!player || !isReady || isCropping || (isPicture && target.kind === 'clip')) return
    if (!paused) player.toggle()
    editor.select(target)
    setMenu({ at: { x, y }, target, seconds: player.time })
  }

  return { menu, open, close: () => setMenu(null) }
}
