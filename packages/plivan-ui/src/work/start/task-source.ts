/** The area from which a chat was opened. */
export type TaskSource =
  | 'tasks_list'
  | 'home'
  | 'library'
  | 'assistant'
  | 'notification'
  | 'search'
  | 'generating'

/** The navigation state by which the chats page learns where its visitor came from. */
export const taskSourceState = (
  taskSource: TaskSource,
  more: { resumeChat?: boolean; besidePanel?: boolean } = {},
) => ({
  taskSource,
  ...more,
})

/** Whether the rail led back to the chat that was open before. */
export const resumesChat = (state: unknown) =>
  typeof state === 'object' && state !== null && 'resumeChat' in state && state.resumeChat === true

/** Whether the generating panel was opened together with the chat. */
export const isBesidePanel = (state: unknown) =>
  typeof state === 'object' &&
  state !== null &&
  'besidePanel' in state &&
  state.besidePanel === true
