/** Said of videos in which somebody would talk, before they cost anything. */
export const NOBODY_FILMED =
  'Nobody is filmed for it. Your product plays the part, and every line stands on the picture'
