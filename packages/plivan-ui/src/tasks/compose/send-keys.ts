import type { KeyboardEvent } from 'react'
import { isComposing } from '../questions/key-rules.ts'

/** Whether an Enter sends the message. With Shift alone it breaks the line. */
export function sendsMessage({ key, shiftKey, metaKey, ctrlKey, nativeEvent }: KeyboardEvent) {
  return key === 'Enter' && !isComposing(nativeEvent) && (!shiftKey || metaKey || ctrlKey)
}
