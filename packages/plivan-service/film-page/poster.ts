const SIDE_MAX = 720

/** Draws the still that is shown until a film plays. */
export function posterOf(canvas: OffscreenCanvas) {
  const scale = Math.min(1, SIDE_MAX / Math.min(canvas.width, canvas.height))
  const small = new OffscreenCanvas(canvas.width * scale, canvas.height * scale)
  const context = small.getContext('2d', { alpha: false })
  if (!context) throw new Error('There is no canvas for the poster')
  context.imageSmoothingQuality = 'high'
  context.drawImage(canvas, 0, 0, small.width, small.height)
  return small.convertToBlob({ type: 'image/webp', quality: 0.72 })
}
