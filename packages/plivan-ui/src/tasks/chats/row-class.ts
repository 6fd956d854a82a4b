/** Rows of the list beside the chats. */
export const rowClass = 'group relative flex h-full items-center'

/** The link makes room for the button that comes with the pointer or the focus. */
export const rowLinkClass =
  'flex h-full min-w-0 flex-1 items-center gap-2.5 rounded-10 px-2.5 -outline-offset-2 transition-colors duration-micro group-focus-within:pr-10 group-hover:pr-10 hover:bg-glass-1 aria-[current=page]:bg-glass-3'

export const rowWaysClass = 'absolute right-1.5 unseen group-focus-within:seen group-hover:seen'
