import { create } from 'zustand'
import { onSignOut } from '../../core/sign-out.ts'

const SCREENSHOT_TYPES = ['image/png', 'image/jpeg', 'image/webp']
const SUPPORT_SCREENSHOT_MAX_BYTES = 10 * 1024 * 1024

interface NewMessage {
  screenshot: File | null
  sending: boolean
}

/** What goes with the new message besides its words. It outlives the popover, as they do. */
export const useNewMessage = create<NewMessage>(() => ({ screenshot: null, sending: false }))
onSignOut(() => useNewMessage.setState({ screenshot: null, sending: false }))

/** Why a file cannot be the screenshot of a message. */
export function screenshotFault({ type, size }: Pick<File, 'type' | 'size'>) {
  if (!SCREENSHOT_TYPES.includes(type)) return 'screenshotType'
  if (size === 0) return 'screenshotEmpty'
  return size > SUPPORT_SCREENSHOT_MAX_BYTES ? 'screenshotSize' : null
}
