import type { Variant } from '@plivan/contract/records/variant.ts'
import { api } from '../../../core/api/api.ts'
import { errorMessage } from '../../../core/errors/api-error.ts'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { sendHeldApprovals } from './held-approvals.ts'
import { dropEmptyTarget } from './judge.ts'
import type { ReviewDesk } from './review-desk.ts'

/** Retries a failed result. */
export async function retryResult(desk: ReviewDesk, { id, ticketId }: Variant) {
  const { judging } = desk.state.getState()
  if (judging.includes(id)) return
  dropEmptyTarget(desk, [id])
  desk.state.setState({ judging: [...judging, id], failure: null })
  // The retry ends the run's review, and approvals are refused after that.
  await sendHeldApprovals(desk, true)
  await change(desk, () => api.tickets.variants.retry(ticketId, { variantIds: [id] }))
  desk.state.setState((now) => ({ judging: now.judging.filter((other) => other !== id) }))
}

/** Switches the music of a finished video on or off. */
export async function switchMusic(desk: ReviewDesk, { id, ticketId }: Variant, on: boolean) {
  if (desk.state.getState().switching !== null) return
  desk.state.setState({ switching: id, failure: null })
  await change(desk, () => api.tickets.variants.setMusic(ticketId, id, on))
  desk.state.setState({ switching: null })
}

async function change(desk: ReviewDesk, request: () => ReturnType<typeof api.tickets.get>) {
  try {
    usePlivan.getState().setSnapshot(await request())
  } catch (error) {
    desk.state.setState({ failure: errorMessage(error) })
  }
}
