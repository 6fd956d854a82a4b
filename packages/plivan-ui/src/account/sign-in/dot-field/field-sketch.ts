import { FLOATS_PER_DOT, LEAN } from './field-points.ts'
import type { FieldPainter } from './run-field.ts'

/** Draws a still image of the field without the graphics card. */
export function createFieldSketch(context: CanvasRenderingContext2D): FieldPainter {
  let dots: Float32Array = new Float32Array()

  return {
    load(points) {
      dots = points
    },
    draw({ width, height, ratio, colour: [red, green, blue, alpha] }) {
      context.setTransform(ratio, 0, 0, ratio, 0, 0)
      context.clearRect(0, 0, width, height)
      context.fillStyle = `rgb(${red * 255} ${green * 255} ${blue * 255})`
      for (let at = 0; at < dots.length; at += FLOATS_PER_DOT) {
        const [x = 0, restingY = 0, phase = 0, opacity = 0] = dots.subarray(at, at + FLOATS_PER_DOT)
        const y = restingY + 15 * Math.sin(phase) + 6 * Math.sin(1.7 * phase)
        const depth = y / height
        context.globalAlpha = alpha * opacity
        context.beginPath()
        context.arc(
          width / 2 + (x - width / 2) * (1 - LEAN * depth),
          y,
          1.6 - 0.3 * depth,
          0,
          2 * Math.PI,
        )
        context.fill()
      }
    },
  }
}
