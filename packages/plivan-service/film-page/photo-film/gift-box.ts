import type { Room } from '../../src/media/made/rooms.ts'
import { contextOf } from './canvas-of.ts'

type Context = OffscreenCanvasRenderingContext2D

const RIBBON = '#fff6e6'
/** As shares of the box's width. */
const HEIGHT = 0.62
const LID = { width: 1.08, height: 0.17 }

/** A wrapped box in the colours of a room, which can be opened. */
export function makeGiftBox({ wall, light }: Room, width: number) {
  const height = HEIGHT * width
  const lidHeight = LID.height * width
  const body = wrapped(width, height, wall, light)
  const lid = wrapped(LID.width * width, lidHeight, wall, light)
  drawShade(contextOf(body), width, 0.1 * height)
  const shadow = shadowOf(width)

  return {
    height,
    /** The product is drawn between the back and the front, so that it comes out of the box. */
    drawBack(context: Context, x: number, floor: number) {
      context.drawImage(shadow, x - shadow.width / 2, floor - shadow.height / 2)
      context.fillStyle = 'rgb(40 16 8 / .75)'
      context.fillRect(x - 0.48 * width, floor - height - 0.03 * width, 0.96 * width, 0.06 * width)
    },
    /** `open` ranges from 0, with the lid on, to 1, with the lid gone. */
    drawFront(context: Context, x: number, floor: number, open: number) {
      context.drawImage(body, x - width / 2, floor - height)
      if (open >= 1) return
      context.save()
      context.globalAlpha = Math.min(1, 3 * (1 - open))
      context.translate(x + 0.75 * open * width, floor - height - 0.9 * open * width)
      context.rotate(0.9 * open)
      context.drawImage(lid, (-LID.width * width) / 2, -0.7 * lidHeight)
      drawBow(context, 0.16 * width, -0.7 * lidHeight)
      context.restore()
    },
  }
}

/** Paper with light from the left, and a ribbon down its middle. */
function wrapped(width: number, height: number, wall: string, light: string) {
  const canvas = new OffscreenCanvas(Math.ceil(width), Math.ceil(height))
  const context = contextOf(canvas)
  const paper = context.createLinearGradient(0, 0, width, 0.3 * height)
  paper.addColorStop(0, light)
  paper.addColorStop(0.55, wall)
  paper.addColorStop(1, wall)
  context.fillStyle = paper
  context.beginPath()
  context.roundRect(0, 0, width, height, 0.02 * canvas.width)
  context.fill()
  context.fillStyle = RIBBON
  context.fillRect(0.44 * width, 0, 0.12 * width, height)
  const side = context.createLinearGradient(0, 0, width, 0)
  side.addColorStop(0.5, 'rgb(40 16 8 / 0)')
  side.addColorStop(1, 'rgb(40 16 8 / .32)')
  context.globalCompositeOperation = 'source-atop'
  context.fillStyle = side
  context.fillRect(0, 0, width, height)
  return canvas
}

/** The shadow that the lid casts on the box. */
function drawShade(context: Context, width: number, height: number) {
  const shade = context.createLinearGradient(0, 0, 0, height)
  shade.addColorStop(0, 'rgb(40 16 8 / .4)')
  shade.addColorStop(1, 'rgb(40 16 8 / 0)')
  context.fillStyle = shade
  context.fillRect(0, 0, width, height)
}

function drawBow(context: Context, size: number, y: number) {
  context.strokeStyle = RIBBON
  context.lineWidth = 0.3 * size
  context.lineJoin = 'round'
  for (const hand of [-1, 1]) {
    context.beginPath()
    context.moveTo(0, y)
    context.bezierCurveTo(hand * size, y - 1.3 * size, hand * 1.9 * size, y - 0.2 * size, 0, y)
    context.stroke()
  }
}

function shadowOf(width: number) {
  const canvas = new OffscreenCanvas(Math.ceil(1.5 * width), Math.ceil(0.3 * width))
  const context = contextOf(canvas)
  context.filter = `blur(${(0.035 * width).toFixed(1)}px)`
  context.fillStyle = 'rgb(40 16 8 / .5)'
  context.beginPath()
  context.ellipse(0.77 * width, 0.15 * width, 0.54 * width, 0.05 * width, 0, 0, 7)
  context.fill()
  return canvas
}
