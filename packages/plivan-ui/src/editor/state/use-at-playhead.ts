import { useSyncExternalStore } from 'react'
import type { LivePlayer } from '../../kit/player/live-player.ts'

const NEVER = () => () => {}

/**
 * A value that depends on the playhead's time. The caller renders again only when the value
 * changes.
 */
export const useAtPlayhead = <Value extends string | number | boolean | null>(
  player: LivePlayer | null,
  valueAt: (seconds: number) => Value,
) => useSyncExternalStore(player?.subscribe ?? NEVER, () => valueAt(player?.time ?? 0))
