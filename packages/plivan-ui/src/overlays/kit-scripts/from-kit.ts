// Each script installs one part of the kit as a global. Render pages use the same globals.
import './engine.ts'
import './styles.ts'
import './overlay.ts'
import './appui.ts'
import type { ENGINE } from '../engine/engine.ts'
import type { APPUI } from '../looks/chrome/app-ui.ts'
import type { STYLES } from '../looks/styles.ts'
import type { OverlayKit } from './kit.ts'

interface Kit {
  ENGINE: typeof ENGINE
  STYLES: typeof STYLES
  OVERLAY: OverlayKit
  APPUI: typeof APPUI
}

declare global {
  var ENGINE: Kit['ENGINE'] | undefined
  var STYLES: Kit['STYLES'] | undefined
  var OVERLAY: Kit['OVERLAY'] | undefined
  var APPUI: Kit['APPUI'] | undefined
}

/** Returns a part of the kit from its global. */
export function fromKit<Key extends keyof Kit>(key: Key): Kit[Key] {
  const part: Partial<Kit>[Key] = globalThis[key]
  if (!part) throw new Error(`text-overlays: the kit did not define window.${key}`)
  return part
}
