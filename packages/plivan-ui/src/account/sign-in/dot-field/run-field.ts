import { fieldPoints } from './field-points.ts'
import { createFieldProgram } from './field-program.ts'
import { createFieldSketch } from './field-sketch.ts'

/** How much the field's time advances per millisecond. */
const SPEED = 0.00055
/** The share of the remaining distance that the push covers in one frame. */
const EASE = 0.07
const FRAME_MS = 16.7
const LONGEST_FRAME_MS = 50
const DEFAULT_DOT = [59, 123, 240]
const BASE_ALPHA = 0.44

export interface FieldFrame {
  width: number
  height: number
  /** Device pixels per CSS pixel. */
  ratio: number
  time: number
  /** Where the pointer pushes the dots away, and how strongly, from 0 to 1. */
  pointer: readonly [x: number, y: number, strength: number]
  /** Red, green, blue and opacity from 0 to 1. */
  colour: readonly [number, number, number, number]
}

export interface FieldPainter {
  load: (points: Float32Array) => void
  draw: (frame: FieldFrame) => void
}

/** Draws the field into the canvas until the returned function is called. */
export function runDotField(canvas: HTMLCanvasElement, still: boolean) {
  const gl = still || !hasGraphicsCard() ? null : canvas.getContext('webgl')
  const flat = gl ? null : canvas.getContext('2d')
  const painter = gl ? createFieldProgram(gl) : flat && createFieldSketch(flat)
  if (!painter) return undefined

  let size = { width: 0, height: 0, ratio: 1 }
  let colour = dotColour(canvas)
  let pointer = { x: 0, y: 0, strength: 0 }
  let target = { ...pointer }
  let time = 0
  let last = 0
  let frame = 0

  const draw = () =>
    painter.draw({ ...size, time, colour, pointer: [pointer.x, pointer.y, pointer.strength] })

  function step(now: number) {
    const passed = last ? Math.min(now - last, LONGEST_FRAME_MS) : FRAME_MS
    const share = 1 - (1 - EASE) ** (passed / FRAME_MS)
    last = now
    time += passed * SPEED
    pointer = {
      x: pointer.x + (target.x - pointer.x) * share,
      y: pointer.y + (target.y - pointer.y) * share,
      strength: pointer.strength + (target.strength - pointer.strength) * share,
    }
    draw()
    frame = requestAnimationFrame(step)
  }

  const resize = () => {
    cancelAnimationFrame(frame)
    const { clientWidth: width, clientHeight: height } = canvas
    if (document.hidden || width === 0 || height === 0) return
    const ratio = Math.min(devicePixelRatio || 1, 2)
    colour = dotColour(canvas)
    if (width !== size.width || height !== size.height || ratio !== size.ratio) {
      size = { width, height, ratio }
      canvas.width = Math.round(width * ratio)
      canvas.height = Math.round(height * ratio)
      painter.load(fieldPoints(width, height))
    }
    draw()
    last = 0
    if (gl) frame = requestAnimationFrame(step)
  }

  function follow({ clientX: x, clientY: y }: PointerEvent) {
    // When the pointer enters, the push starts at the pointer instead of moving to it.
    if (pointer.strength < 0.01) pointer = { x, y, strength: 0 }
    target = { x, y, strength: 1 }
  }
  const release = () => {
    target = { ...target, strength: 0 }
  }

  const listening = new AbortController()
  const { signal } = listening
  window.addEventListener('resize', resize, { signal })
  document.addEventListener('visibilitychange', resize, { signal })
  if (gl) {
    document.addEventListener('pointermove', follow, { signal })
    document.documentElement.addEventListener('pointerleave', release, { signal })
  }
  resize()

  return () => {
    listening.abort()
    cancelAnimationFrame(frame)
  }
}

/**
 * False when the processor emulates the graphics card. A headless browser hides this from the first
 * check, so the renderer's name is checked too.
 */
function hasGraphicsCard() {
  const gl = document
    .createElement('canvas')
    .getContext('webgl', { failIfMajorPerformanceCaveat: true })
  const names = gl?.getExtension('WEBGL_debug_renderer_info')
  const card = gl && names ? String(gl.getParameter(names.UNMASKED_RENDERER_WEBGL)) : ''
  gl?.getExtension('WEBGL_lose_context')?.loseContext()
  return gl !== null && !/swiftshader|llvmpipe/i.test(card)
}

/** Colour and opacity come from the stylesheet, which depends on the appearance. */
function dotColour(canvas: HTMLCanvasElement): FieldFrame['colour'] {
  const style = getComputedStyle(canvas)
  const parts = style
    .getPropertyValue('--auth-dot')
    .split(/[\s,]+/)
    .filter(Boolean)
    .map(Number)
  const [red = 0, green = 0, blue = 0] = parts.length === 3 ? parts : DEFAULT_DOT
  const alpha = Number.parseFloat(style.getPropertyValue('--auth-dot-alpha'))
  return [red / 255, green / 255, blue / 255, Number.isNaN(alpha) ? BASE_ALPHA : alpha]
}
