/** Settles when the page's font has loaded. Text that was laid out in another font would jump. */
export const fontReady = document.fonts.load('1em "Inter Variable"')
