import { z } from 'zod'
import { getStateStore, useStateSlot } from '../../core/slots/server-state.ts'

const ASK_TEXT_BEFORE_UPLOAD_KEY = 'ask_text_before_upload'
const OffSchema = z.object({ on: z.literal(false) })

/** Whether a video without text is asked about before it goes to a campaign. Each member decides. */
export function useAskTextBeforeUpload() {
  const { status, value } = useStateSlot('user', ASK_TEXT_BEFORE_UPLOAD_KEY)
  return {
    on: !OffSchema.safeParse(value).success,
    loading: status === 'idle' || status === 'loading',
    set: askTextBeforeUpload,
  }
}

/** For whoever is about to upload something, so that nobody waits for it then. */
export const readAskTextBeforeUpload = () =>
  getStateStore().load('user', ASK_TEXT_BEFORE_UPLOAD_KEY)

/** Fails when the server refuses; the old value then holds. */
export const askTextBeforeUpload = (on: boolean) =>
  getStateStore().set('user', ASK_TEXT_BEFORE_UPLOAD_KEY, { on })
