/** The shortest time an overlay shows. */
export const SHORTEST = 0.3
/** The shortest part of a video. After rounding it must still have the server's minimum of 0.1 s. */
export const CLIP_SHORTEST = 0.2
/** The shortest cut at either end of the source that is drawn. */
export const CUT_SHOWN = 0.1
