import { cn } from '../../lib/cn.ts'

/** The column of a chat and its message box. */
export const COLUMN = 'mx-auto w-full max-w-[808px] px-6 @max-[340px]/page:px-3'

/** The footer of a chat, which stays visible. Messages fade out as they scroll beneath it. */
export const FOOT = cn(
  COLUMN,
  'sticky bottom-0 z-1 flex flex-col gap-2 bg-(--surface,var(--color-bg-2)) pb-4',
  'before:absolute before:inset-x-0 before:bottom-full before:-z-1 before:h-4 before:bg-linear-to-t before:from-(--surface,var(--color-bg-2)) before:to-transparent',
)
