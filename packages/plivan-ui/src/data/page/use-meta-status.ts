import type { ReadState } from '../../core/reads/store-read.ts'
import { reloadConnections, useConnectionsRead } from '../../settings/entry/connections.ts'
import { DATA_COPY } from '../data-copy.ts'

export type MetaStatus =
  | { state: 'loading' }
  | { state: 'error'; message: string; code: ReadState['errorCode'] }
  | { state: 'ready'; connected: boolean; status: string; manageUrl: string }

/** Whether the shop is connected to Meta. */
export function useMetaStatus(): { meta: MetaStatus; reload: () => void } {
  const { connections, status, error, errorCode } = useConnectionsRead()
  const reload = () => void reloadConnections()
  if (connections) {
    const { status: word, manageUrl } = connections.meta
    const connected = word === 'connected'
    return { meta: { state: 'ready', connected, status: word, manageUrl }, reload }
  }
  if (status !== 'error') return { meta: { state: 'loading' }, reload }
  const message = error ?? DATA_COPY.states.checkFallback
  return { meta: { state: 'error', message, code: errorCode }, reload }
}
