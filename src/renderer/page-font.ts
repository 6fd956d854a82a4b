/** Settles when text can be drawn in its own font; laid out in another, it would jump. */
export const fontReady = document.fonts.load('1em "Inter Variable"')
