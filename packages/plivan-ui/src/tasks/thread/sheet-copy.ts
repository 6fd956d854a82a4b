/** The texts of the sheet around a chat. */
export const SHEET_COPY = {
  loading: 'Opening the chat',
  close: 'Close chat',
  notFound: 'This chat is not there any more',
  unsentKept: 'What you were writing is not lost:',
  useInNewChat: 'Use it in a new chat',
  backTo: (page: string) => `Back to ${page}`,
  loadFailed: 'Couldn’t open this chat',
  notChangeable: 'This result cannot be changed here. Say below what you would like instead.',
  retry: 'Try again',
}
