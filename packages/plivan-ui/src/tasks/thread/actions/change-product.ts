import type { ChoosePhotoProduct } from '@plivan/contract/records/ticket-actions.ts'
import { api } from '../../../core/api/api.ts'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { showFailure } from '../../../work/answers/show-result.ts'
import type { ThreadDesk } from './thread-desk.ts'
import { THREAD_TOASTS } from './thread-toasts.ts'

/** Sets which product a photo of the chat shows. Returns whether the server has accepted it. */
export async function changeProduct({ ticketId, state }: ThreadDesk, chosen: ChoosePhotoProduct) {
  if (state.getState().changingProduct) return false
  state.setState({ changingProduct: true })
  try {
    usePlivan.getState().setSnapshot(await api.tickets.photoProduct(ticketId, chosen))
    return true
  } catch (error) {
    showFailure(error, 'ticket_product_change', THREAD_TOASTS.productNotChanged)
    return false
  } finally {
    state.setState({ changingProduct: false })
  }
}
