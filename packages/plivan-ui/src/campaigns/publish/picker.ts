import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { createContext, type ReactNode } from 'react'

export interface CreativePickerProps {
  open: boolean
  onClose: () => void
  /**
   * Receives the items in the order in which they were picked. The picker closes if this resolves
   * to true.
   */
  onPick: (items: readonly LibraryItem[]) => Promise<boolean>
  /** Whether the ad set already has an ad with this item. */
  isHere: (item: LibraryItem) => boolean
}

export type DrawPicker = (props: CreativePickerProps) => ReactNode

/** Renders the Library's picker, which the shell provides to the campaigns page. */
export const CreativePickerContext = createContext<DrawPicker | undefined>(undefined)
