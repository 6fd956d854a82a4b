/** For the rows of the chat list. */
export const rowClass = 'group relative flex h-full items-center'

/** Leaves room for the button that appears on hover and focus. */
export const rowLinkClass =
  'flex h-full min-w-0 flex-1 items-center gap-2.5 rounded-10 px-2.5 -outline-offset-2 transition-colors duration-micro group-focus-within:pr-10 group-hover:pr-10 hover:bg-glass-1 aria-[current=page]:bg-glass-3'

export const rowActionsClass = 'absolute right-1.5 unseen group-focus-within:seen group-hover:seen'
