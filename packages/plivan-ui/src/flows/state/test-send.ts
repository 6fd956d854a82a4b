import type { FlowTestAnswer } from '@plivan/contract/records/flow.ts'
import { NOTHING, refusalOf } from '../../core/actions/action-result.ts'
import { createOneAtATime } from '../../core/actions/one-at-a-time.ts'
import { api } from '../../core/api/api.ts'
import { untilSignOut } from '../../core/until-sign-out.ts'
import { type FlowResult, refusedWith } from '../flow-result.ts'
import { isAdsFlow, type PageFlow } from '../records/page-flow.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'
import { flowSends, readFlowData } from './flow-reads.ts'
import { indexInDraft, ensureStored, flowNow } from './write-flow.ts'

const COPY = RETARGETING_COPY
const { run } = createOneAtATime()

/** Sends one message to the operator: an email to their address, a text to the given phone. */
export async function testSend(
  flowId: string,
  index: number,
  channel: 'email' | 'sms',
  to?: string,
): Promise<FlowResult> {
  const flow = flowNow(flowId)
  if (!flow || isAdsFlow(flow) || flow.steps[index]?.t !== channel) return NOTHING
  return run(`${flow.id}|${index}`, () => send(flow, index, channel, to))
}

async function send(flow: PageFlow, index: number, channel: 'email' | 'sms', to?: string) {
  try {
    const stored = await ensureStored(flow)
    const at = indexInDraft(index, flow, stored)
    if (stored.steps[at]?.t !== channel) return refusedWith(COPY.done.moved)
    const answer = await untilSignOut(
      api.flows.testSend(stored.id, at, { channel, ...(channel === 'sms' && to && { to }) }),
    )
    void readFlowData(flowSends(stored.id), true)
    return testSendToast(answer)
  } catch (error) {
    return refusalOf(error)
  }
}

/** The message about the outcome of a test. */
export function testSendToast({ mode, status, reason, to }: FlowTestAnswer): FlowResult {
  const { test } = COPY
  const info = (message: string) => ({ ok: true, message, icon: 'info' }) as const
  if (mode === 'log' || status === 'logged') return info(test.logged)
  if (status === 'suppressed') return info(test.notSent(test.suppressed))
  if (status === 'skipped') {
    if (reason === 'no_provider') return info(test.noProvider)
    return info(!reason || reason === 'not_allowlisted' ? test.notListed : test.notSent(reason))
  }
  if (status === 'failed' || status === 'bounced') return refusedWith(test.failed)
  return { ok: true, message: test.sentTo(to ?? '') }
}
