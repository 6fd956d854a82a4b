import type { ComponentType } from 'react'
import { CreditsButton } from '../../account/credits/credits-button.tsx'
import { SaleButton } from '../../account/plans/sale-button.tsx'
import { HelpButton } from '../../assistant/support/help-button.tsx'
import { NotificationsMenu } from '../notifications/notifications-menu.tsx'
import { AssistantButton } from './assistant-button.tsx'
import { GeneratingPill } from './generating-pill.tsx'
import { StreamStatus } from './stream-status.tsx'

/** The tools at the right end of the top bar, in display order. */
export const TOOLS: ComponentType[] = [
  StreamStatus,
  GeneratingPill,
  SaleButton,
  CreditsButton,
  AssistantButton,
  NotificationsMenu,
  HelpButton,
]
