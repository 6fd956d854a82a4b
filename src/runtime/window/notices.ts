import { EventEmitter } from 'node:events'
import type { Notice, NoticeText } from '../runtime.ts'
import type { FromLayer } from '../wire.ts'
import type { CallLayer } from './layer.ts'

type NoticeEvent = Extract<FromLayer, { kind: 'notice' }>

/**
 * The window creates the notices, because it is the only part of the application that the operating
 * system knows.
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
        // This fails only when the window has closed, and its notices with it.
        close: () => void layer('closeNotice', id).catch(() => {}),
        on: (event, listener) => void events.once(`${id}-${event}`, listener),
      }
    },
    receive: ({ id, event }: NoticeEvent) => void events.emit(`${id}-${event}`),
  }
}
