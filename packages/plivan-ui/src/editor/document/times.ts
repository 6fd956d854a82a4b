/** The shortest duration of an overlay, in seconds. */
export const SHORTEST = 0.3
/**
 * The shortest part of a video, in seconds. Even after rounding, it is above the server's minimum
 * of 0.1 s.
 */
export const CLIP_SHORTEST = 0.2
/** The shortest cut at either end of the source that is shown, in seconds. */
export const CUT_SHOWN = 0.1
