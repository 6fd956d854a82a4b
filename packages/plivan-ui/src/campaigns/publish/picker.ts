import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { createContext, type ReactNode } from 'react'

export interface CreativePickerProps {
  open: boolean
  onClose: () => void
  /** Gets the items in the order in which they were picked. The picker closes on true. */
  onPick: (items: readonly LibraryItem[]) => Promise<boolean>
  /** Whether an item already runs in the ad set. */
  isHere: (item: LibraryItem) => boolean
}

export type DrawPicker = (props: CreativePickerProps) => ReactNode

/** Draws the Library's picker, which the shell hands to the campaigns page. */
export const CreativePickerContext = createContext<DrawPicker | undefined>(undefined)
