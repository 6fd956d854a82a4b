/** The context of a canvas from which pixels are read. */
export function contextOf(canvas: OffscreenCanvas, { alpha = true } = {}) {
  const context = canvas.getContext('2d', { alpha, willReadFrequently: true })
  if (!context) throw new Error('There is no canvas to draw the film on')
  return context
}
