import { useState } from 'react'
import { z } from 'zod'
import { getStateStore, useStateSlot } from '../../core/slots/server-state.ts'
import { notify } from '../../kit/layers/notify.tsx'
import { retargeting } from '../entry/retargeting.ts'
import { notifyResult } from '../notify.tsx'
import { testStepOf } from '../records/flow-words.ts'
import type { PageFlow } from '../records/page-flow.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'
import { useRetargeting } from '../use-retargeting.ts'

const TEST_PHONE_STATE_KEY = 'testPhone'

const KeptSchema = z.object({ phone: z.string() })

/**
 * Sends a test message to the operator. A text message needs a phone number, which is asked for
 * once.
 */
export function useTestSend(flow: PageFlow) {
  const { selectedStep, flowsStatus } = useRetargeting()
  const kept = KeptSchema.safeParse(useStateSlot('user', TEST_PHONE_STATE_KEY).value).data?.phone
  /** The index of the text message that waits for a phone number. */
  const [waiting, setWaiting] = useState<number>()

  async function send(index: number, channel: 'email' | 'sms', to?: string) {
    notifyResult(await retargeting().testSend(flow.id, index, channel, to), 'flow_test')
  }

  function sendTest(index = testStepOf(flow, selectedStep(flow))) {
    const kind = flow.steps[index]?.t
    if (kind === 'email') void send(index, kind)
    // A sample shop sends nothing, so it needs no number.
    else if (kind === 'sms' && (kept || !flowsStatus)) void send(index, kind, kept)
    else if (kind === 'sms') setWaiting(index)
    else notify(RETARGETING_COPY.flow.testNoStep, 'info')
  }

  return {
    sendTest,
    phoneDialog: {
      open: waiting !== undefined,
      current: kept,
      onClose: () => setWaiting(undefined),
      onSubmit(phone: string) {
        // The test is sent even if the number cannot be stored.
        getStateStore()
          .set('user', TEST_PHONE_STATE_KEY, { phone })
          .catch(() => {})
        if (waiting !== undefined) void send(waiting, 'sms', phone)
      },
    },
  }
}
