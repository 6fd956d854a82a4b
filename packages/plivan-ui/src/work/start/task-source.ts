/** The area from which a chat was opened. */
export type TaskSource =
  | 'tasks_list'
  | 'home'
  | 'library'
  | 'assistant'
  | 'notification'
  | 'search'
  | 'generating'

/** Navigation state that tells the chats page where the operator came from. */
export const taskSourceState = (
  taskSource: TaskSource,
  more: { resumeChat?: boolean; besidePanel?: boolean } = {},
) => ({
  taskSource,
  ...more,
})

/** Whether the operator returned to the last open chat through the rail. */
export const resumesChat = (state: unknown) =>
  typeof state === 'object' && state !== null && 'resumeChat' in state && state.resumeChat === true

/** Whether the generating panel was opened together with the chat. */
export const isBesidePanel = (state: unknown) =>
  typeof state === 'object' &&
  state !== null &&
  'besidePanel' in state &&
  state.besidePanel === true
