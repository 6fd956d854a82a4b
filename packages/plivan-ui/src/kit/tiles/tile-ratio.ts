/** Width to height of a tile whose file has not told its size yet. */
export const DEFAULT_TILE_RATIO = { image: 1, video: 9 / 16 }
