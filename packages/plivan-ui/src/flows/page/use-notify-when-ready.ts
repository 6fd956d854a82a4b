import { updateState, useStateSlot } from '../../core/slots/server-state.ts'
import { isStateObject } from '../../core/slots/state-object.ts'

const NOTIFY_STATE_KEY = 'notifyWhenReady'

/** Records that the operator wants to be notified when a feature opens. */
export function useNotifyWhenReady(feature: string) {
  const { value, status } = useStateSlot('user', NOTIFY_STATE_KEY)
  const marks = isStateObject(value) ? value : {}
  return {
    asked: typeof marks[feature] === 'string',
    loading: status === 'idle' || status === 'loading',
    /** Rejects if the server refuses the change. */
    ask: () =>
      updateState('user', NOTIFY_STATE_KEY, (held) => {
        const others = isStateObject(held) ? held : {}
        const isNoted = typeof others[feature] === 'string'
        return isNoted ? undefined : { ...others, [feature]: new Date().toISOString() }
      }),
  }
}
