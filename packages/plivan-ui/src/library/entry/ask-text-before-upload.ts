import { z } from 'zod'
import { getStateStore, useStateSlot } from '../../core/slots/server-state.ts'

const ASK_TEXT_BEFORE_UPLOAD_KEY = 'ask_text_before_upload'
const OffSchema = z.object({ on: z.literal(false) })

/**
 * Whether to ask about a video without text before it is sent to a campaign. Each member has their
 * own setting.
 */
export function useAskTextBeforeUpload() {
  const { status, value } = useStateSlot('user', ASK_TEXT_BEFORE_UPLOAD_KEY)
  return {
    on: !OffSchema.safeParse(value).success,
    loading: status === 'idle' || status === 'loading',
    set: setAskTextBeforeUpload,
  }
}

/** Preloads the setting, so that an upload does not have to wait for it. */
export const readAskTextBeforeUpload = () =>
  getStateStore().load('user', ASK_TEXT_BEFORE_UPLOAD_KEY)

/** Rejects if the server refuses the change. The old value then remains. */
export const setAskTextBeforeUpload = (on: boolean) =>
  getStateStore().set('user', ASK_TEXT_BEFORE_UPLOAD_KEY, { on })
