import type { ComponentType } from 'react'
import { CreditsButton } from '../../account/credits/credits-button.tsx'
import { SaleButton } from '../../account/plans/sale-button.tsx'
import { FEATURE_LATER } from '../../core/feature-later.ts'
import { NotificationsMenu } from '../notifications/notifications-menu.tsx'
import { AssistantButton } from './assistant-button.tsx'
import { GeneratingPill } from './generating-pill.tsx'
import { StreamStatus } from './stream-status.tsx'

/** The tools at the top bar's right end, in their order. */
export const TOOLS: ComponentType[] = [
  StreamStatus,
  GeneratingPill,
  SaleButton,
  CreditsButton,
  ...(FEATURE_LATER.assistant ? [AssistantButton] : []),
  NotificationsMenu,
]
