import { useSyncExternalStore } from 'react'
import type { LivePlayer } from '../../kit/player/live-player.ts'

const NEVER = () => () => {}

/** What follows from the playhead's place. The caller is drawn anew only when that changes. */
export const useAtPlayhead = <Value extends string | number | boolean | null>(
  player: LivePlayer | null,
  valueAt: (seconds: number) => Value,
) => useSyncExternalStore(player?.subscribe ?? NEVER, () => valueAt(player?.time ?? 0))
