import type { ComponentType } from 'react'
import { LaterAssistant, LaterBell, LaterCredits, LaterHelp } from './later-tools.tsx'
import { StreamStatus } from './stream-status.tsx'

/** The tools at the top bar's right end, in their order. Each takes no more room than it needs. */
export const TOOLS: ComponentType[] = [
  StreamStatus,
  LaterCredits,
  LaterAssistant,
  LaterBell,
  LaterHelp,
]
