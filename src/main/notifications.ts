import type { PlivanSystemNotification } from '@plivan/contract/bridge.ts'
import { z } from 'zod'
import type { Notice, NoticeText } from '../runtime/runtime.ts'
import { log as mainLog, type Log } from './log.ts'
import { messageOf } from './message-of.ts'

export const NOTIFICATION_INVALID = 'This notification cannot be shown.'
const NOTIFICATION_TITLE_MAX = 120
const NOTIFICATION_BODY_MAX = 400

const NotificationSchema = z.object({
  title: z
    .string()
    .refine((title) => title.trim() !== '')
    .transform((title) => cut(title, NOTIFICATION_TITLE_MAX)),
  body: z.string().transform((body) => cut(body, NOTIFICATION_BODY_MAX)),
  // An address inside the application. Two slashes would lead to another site.
  route: z.string().regex(/^\/(?!\/)/),
  tag: z.string().catch(''),
})

interface NotificationsDeps {
  /** Brings the main window forward, and settles when its page can receive messages. */
  focusWindow: () => Promise<void>
  opened: (route: string) => void
  create: (text: NoticeText) => Notice
  isSupported?: () => boolean
  log?: Log
}

export function createNotifications({
  focusWindow,
  opened,
  create,
  isSupported = () => true,
  log = mainLog,
}: NotificationsDeps) {
  const live = new Map<string, Notice>()
  let shown = 0

  async function open(route: string) {
    try {
      await focusWindow()
    } catch (error) {
      log.warn('Could not bring the window forward', { error: messageOf(error) })
    }
    opened(route)
  }

  return {
    show: async (input: unknown) => {
      const notification = parseNotification(input)
      if (!notification) throw new Error(NOTIFICATION_INVALID)
      const { title, body, route, tag } = notification
      if (!isSupported()) {
        log.info('Notifications are not supported here, nothing shown', { tag })
        return
      }
      shown += 1
      const key = tag || `untagged-${shown}`
      const notice = create({ title, body })
      const forget = () => {
        if (live.get(key) === notice) live.delete(key)
      }
      notice.on('close', forget)
      notice.on('failed', forget)
      notice.on('click', () => {
        forget()
        void open(route)
      })
      // The new notice is registered first, so that the old one's close event does not remove it.
      const replaced = live.get(key)
      live.set(key, notice)
      replaced?.close()
      notice.show()
    },
    closeAll: () => [...live.values()].forEach((notice) => notice.close()),
    liveCount: () => live.size,
  }
}

export function parseNotification(input: unknown): Required<PlivanSystemNotification> | null {
  return NotificationSchema.safeParse(input).data ?? null
}

const cut = (text: string, max: number) => (text.length > max ? `${text.slice(0, max - 1)}…` : text)
