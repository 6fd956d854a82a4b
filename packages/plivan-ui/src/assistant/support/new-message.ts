import { z } from 'zod'
import { create } from 'zustand'
import { onSignOut, onUserLeft } from '../../core/sign-out.ts'
import { keepUnsent } from '../../core/storage/keep-unsent.ts'

const SCREENSHOT_TYPES = ['image/png', 'image/jpeg', 'image/webp']
const SUPPORT_SCREENSHOT_MAX_BYTES = 10 * 1024 * 1024

interface NewMessage {
  text: string
  screenshot: File | null
  sending: boolean
}

/** The unsent new message. It is kept while the popover is closed. */
export const useNewMessage = create<NewMessage>(() => ({
  text: '',
  screenshot: null,
  sending: false,
}))
onSignOut(() => useNewMessage.setState({ sending: false }))
onUserLeft(() => useNewMessage.setState(useNewMessage.getInitialState()))
keepUnsent(useNewMessage, {
  name: 'support-message',
  schema: z.string(),
  written: ({ text }) => (text.trim() ? text : null),
  putBack: (text) => ({ text }),
})

/** Why a file cannot be the screenshot of a message. */
export function screenshotFault({ type, size }: Pick<File, 'type' | 'size'>) {
  if (!SCREENSHOT_TYPES.includes(type)) return 'screenshotType'
  if (size === 0) return 'screenshotEmpty'
  return size > SUPPORT_SCREENSHOT_MAX_BYTES ? 'screenshotSize' : null
}
