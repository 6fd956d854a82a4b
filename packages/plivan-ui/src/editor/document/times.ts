/** The shortest time an overlay shows. */
export const SHORTEST = 0.3
/** The shortest part of a video. What rounding takes off it must leave the server's 0.1 s. */
export const CLIP_SHORTEST = 0.2
/** Less than this, cut off at either end of the source, is not worth drawing. */
export const CUT_SHOWN = 0.1
