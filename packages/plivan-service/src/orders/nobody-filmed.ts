/** Shown before payment to an operator who asks for people in a video. */
export const NOBODY_FILMED =
  'Nobody is filmed for it. Your product plays the part, and every line stands on the picture'
