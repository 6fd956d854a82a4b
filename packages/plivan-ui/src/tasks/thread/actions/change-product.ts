import type { ChoosePhotoProduct } from '@plivan/contract/records/ticket-actions.ts'
import { api } from '../../../core/api/api.ts'
import { errorMessage } from '../../../core/errors/api-error.ts'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { toast } from '../../../kit/layers/toast.tsx'
import type { ThreadDesk } from './thread-desk.ts'
import { THREAD_TOASTS } from './thread-toasts.ts'

/** Says which product a photo of the chat shows. Tells whether the server took it. */
export async function changeProduct({ ticketId, state }: ThreadDesk, chosen: ChoosePhotoProduct) {
  if (state.getState().changingProduct) return false
  state.setState({ changingProduct: true })
  try {
    usePlivan.getState().setSnapshot(await api.tickets.photoProduct(ticketId, chosen))
    return true
  } catch (error) {
    const text = THREAD_TOASTS.productNotChanged(errorMessage(error))
    toast.error(text, { source: 'ticket_product_change', error })
    return false
  } finally {
    state.setState({ changingProduct: false })
  }
}
