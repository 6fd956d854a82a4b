/** Settles when the page's font has loaded. Text that is first laid out in another font would jump. */
export const fontReady = document.fonts.load('1em "Inter Variable"')
