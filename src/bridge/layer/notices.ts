import type { FromLayer } from '../../runtime/wire.ts'

/** A notice that the browser itself draws cannot be clicked when it has only a title. */
const NO_BODY = '\u00a0'

/** Shows silent system notifications under the ids that the main process assigns. */
export function createNotices(send: (message: FromLayer) => void) {
  const live = new Map<number, Notification>()

  // After a reload, clicks on these notices would have no effect.
  window.addEventListener('pagehide', () => {
    for (const notice of live.values()) notice.close()
  })

  return {
    showNotice(id: number, { title, body }: { title: string; body: string }) {
      const text = { body: body || NO_BODY, tag: String(id), silent: true }
      const notice = new Notification(title, text)
      live.set(id, notice)
      notice.addEventListener('click', () => {
        send({ kind: 'notice', id, event: 'click' })
        // Some systems leave a clicked notice on the screen.
        notice.close()
      })
      notice.addEventListener('error', () => send({ kind: 'notice', id, event: 'failed' }))
      notice.addEventListener('close', () => {
        live.delete(id)
        send({ kind: 'notice', id, event: 'close' })
      })
    },
    closeNotice: (id: number) => live.get(id)?.close(),
  }
}
