/** The column in which a chat and its message box stand. */
export const COLUMN = 'mx-auto w-full max-w-[808px] px-6 @max-[340px]/page:px-3'
