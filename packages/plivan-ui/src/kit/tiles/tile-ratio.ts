/** A tile's width divided by its height, until the size of its file is known. */
export const DEFAULT_TILE_RATIO = { image: 1, video: 9 / 16 }
