import { EventEmitter } from 'node:events'
import type { Notice, NoticeText } from '../runtime.ts'
import type { FromLayer } from '../wire.ts'
import type { CallLayer } from './layer.ts'

type NoticeEvent = Extract<FromLayer, { kind: 'notice' }>

/**
 * The window creates the notices, because the operating system knows no other part of the
 * application.
 */
export function createNotices(layer: CallLayer) {
  const events = new EventEmitter()
  let count = 0

  return {
    create: (text: NoticeText): Notice => {
      count += 1
      const id = count
      const tell = (event: NoticeEvent['event']) => events.emit(`${id}-${event}`)
      return {
        show: () => void layer('showNotice', id, text).catch(() => tell('failed')),
        // A notice whose window is gone is gone as well.
        close: () => void layer('closeNotice', id).catch(() => {}),
        on: (event, listener) => void events.once(`${id}-${event}`, listener),
      }
    },
    receive: ({ id, event }: NoticeEvent) => void events.emit(`${id}-${event}`),
  }
}
