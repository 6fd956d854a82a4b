/** The texts for the actions on an open chat as a whole. */
export const HEAD_COPY = {
  more: 'More',
  library: 'Library',
  libraryTitle: 'The files of this chat, and your whole Library',
  close: 'Close chat',
  history: 'History',
  pause: 'Pause',
  dequeue: 'Take out of the queue',
  archive: 'Archive',
  restore: 'Restore',
  remove: 'Delete chat',
  deleted: (number: number) => `Chat ${number} is deleted`,
  confirm: {
    title: (title: string) => `Delete “${title}”?`,
    body: 'The chat will be gone for good. What it made stays in the Library. Credits for unfinished work may not come back.',
    cancel: 'Keep it',
    confirm: 'Delete chat',
  },
}
