import { money2, moneyText, num } from '../../lib/figures.ts'
import { dashUnless } from '../../lib/words.ts'
import { retargetingTotals } from '../entry/flow-totals.ts'
import {
  isFlowLive,
  type RetargetingSnapshot,
  resultsCurrency,
  senderRecording,
} from '../entry/snapshot.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'
import { isAdsFlow, type PageFlow } from './page-flow.ts'

const COPY = RETARGETING_COPY.head

interface HeadCell {
  label: string
  value: string
  note: string
  green: boolean
}

/** The key figures above the list, and the line below the page's title. */
export function retargetingHead(data: RetargetingSnapshot) {
  const totals = retargetingTotals(data)
  const currency = resultsCurrency(data)
  const recording = senderRecording(data)
  const read = data.results?.known ? data.results.total : undefined
  // Results that could not be read must not show as zero. Some servers send the money with each
  // flow instead.
  const isUnread = isMissing(data) && totals.recovered === 0
  const isUncounted = data.flows.some((flow) => isFlowLive(data, flow) && lacksSends(flow))
  const recovered = Math.round(read?.recovered ?? totals.recovered)
  const amount = moneyText(recovered, currency)
  const messages = totals.emails + totals.sms
  const allOn = data.flows.length > 0 && data.flows.every((flow) => isFlowLive(data, flow))
  const cells: HeadCell[] = [
    {
      label: COPY.recovered,
      value: dashUnless(amount, !recording && !isUnread),
      note: recording ? COPY.recorded : changeNote(data),
      green: !recording && !isLessThanBefore(data),
    },
    {
      label: COPY.back,
      value: dashUnless(num(read?.back ?? totals.back), !recording && !isUnread),
      note: recording
        ? COPY.undelivered
        : isUnread
          ? ''
          : COPY.reached(read?.reached ?? totals.reached),
      green: false,
    },
    {
      label: COPY.messages,
      value: dashUnless(num(messages), !isUncounted),
      note: isUncounted ? '' : COPY.sent(totals.emails, totals.sms),
      green: false,
    },
    {
      label: COPY.perMessage,
      value: dashUnless(
        money2(messages > 0 ? recovered / messages : 0, currency),
        !isUnread && !isUncounted,
      ),
      note: COPY.newsletter,
      green: false,
    },
  ]
  return {
    totals,
    recording,
    cells,
    /** Explains which sales count as brought back. */
    rule: data.results?.rule ?? '',
    summary: {
      recovered: recording || isUnread ? '' : COPY.recoveredIn(amount),
      waitingAmount: totals.waiting > 0 ? moneyText(totals.waiting, currency) : null,
      waiting: totals.waiting > 0 ? COPY.aMonthMore : allOn ? COPY.allOn : '',
    },
  }
}

/** Whether the results are missing, because they are still loading or failed to load. */
const isMissing = ({ flowsStatus = 'ready', results }: RetargetingSnapshot) =>
  flowsStatus !== 'ready' || (results !== undefined && results.status !== 'ready')

/** Whether it is unknown how many messages a flow has sent. Always false for ads. */
const lacksSends = (flow: PageFlow) =>
  !isAdsFlow(flow) &&
  !flow.sends &&
  flow.steps.every((step) => !('stats' in step) || step.stats === '')

/** Whether the flows brought back less than before, which must not look like good news. */
const isLessThanBefore = ({ results }: RetargetingSnapshot) =>
  results !== undefined && results.total.recovered < results.previous.recovered

/** Compares the revenue with that of the preceding period of the same length. */
function changeNote({ flowsStatus, results }: RetargetingSnapshot) {
  if (!flowsStatus) return COPY.sampleChange
  if (!results?.known) return ''
  const change = Math.round(results.total.recovered) - Math.round(results.previous.recovered)
  if (change === 0) return COPY.same
  const amount = moneyText(Math.abs(change), results.currency)
  return change > 0 ? COPY.more(amount) : COPY.less(amount)
}
