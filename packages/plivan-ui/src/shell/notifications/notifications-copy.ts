import { num } from '../../lib/figures.ts'
import { plural } from '../../lib/words.ts'

export const NOTIFICATIONS_COPY = {
  title: 'Notifications',
  count: (count: number) => (count === 0 ? 'All read' : `${num(count)} to look at`),
  empty: 'Nothing new. When a chat needs you or finishes, you will see it here.',
  openHome: 'Open Home',
  untitled: 'Untitled chat',
  unread: (count: number) => plural(count, 'update'),
  /** The title for a chat that has not been loaded yet. */
  newsOfChat: 'News from your chats',
}
