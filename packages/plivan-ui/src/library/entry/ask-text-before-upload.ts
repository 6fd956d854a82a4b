import { z } from 'zod'
import { getStateStore, useStateSlot } from '../../core/slots/server-state.ts'

const ASK_TEXT_BEFORE_UPLOAD_KEY = 'ask_text_before_upload'
const OffSchema = z.object({ on: z.literal(false) })

/**
 * Whether to ask about a video without text before it goes to a campaign. Each member has a setting
 * of their own.
 */
export function useAskTextBeforeUpload() {
  const { status, value } = useStateSlot('user', ASK_TEXT_BEFORE_UPLOAD_KEY)
  return {
    on: !OffSchema.safeParse(value).success,
    loading: status === 'idle' || status === 'loading',
    set: setAskTextBeforeUpload,
  }
}

/** Loads the setting ahead of an upload, so that the upload does not have to wait for it. */
export const readAskTextBeforeUpload = () =>
  getStateStore().load('user', ASK_TEXT_BEFORE_UPLOAD_KEY)

/** Fails when the server refuses; the old value then holds. */
export const setAskTextBeforeUpload = (on: boolean) =>
  getStateStore().set('user', ASK_TEXT_BEFORE_UPLOAD_KEY, { on })
