import { FLOATS_PER_DOT, LEAN } from './field-points.ts'
import type { FieldPainter } from './run-field.ts'

// Makes the dots wave, lean in towards the bottom and give way to the pointer. This runs on the
// graphics card, since tens of thousands of dots would occupy a whole processor core.
const DOT_PLACE = `
  attribute vec4 dot;
  uniform vec2 size;
  uniform float ratio;
  uniform float time;
  uniform vec3 pointer;
  varying float opacity;
  varying float radius;

  const float LEAN = ${LEAN};
  const float REACH = 150.0;
  const float PUSH = 36.0;

  void main() {
    float wave = 15.0 * sin(time + dot.z) + 6.0 * sin(1.2 * time + 1.7 * dot.z);
    float y = dot.y + 4.0 * sin(0.65 * time) + wave;
    float depth = y / size.y;
    float x = size.x / 2.0 + (dot.x - size.x / 2.0) * (1.0 - LEAN * depth);

    vec2 away = vec2(x, y) - pointer.xy;
    float distance = length(away);
    float push = distance > 0.5 ? max(0.0, 1.0 - distance / REACH) * PUSH / distance : 0.0;
    vec2 place = vec2(x, y) + away * push * pointer.z;

    radius = (1.6 - 0.3 * depth) * ratio;
    opacity = dot.w;
    gl_PointSize = 2.0 * radius + 1.0;
    gl_Position = vec4((place / size * 2.0 - 1.0) * vec2(1.0, -1.0), 0.0, 1.0);
  }
`

const DOT_COLOUR = `
  precision mediump float;
  uniform vec4 colour;
  varying float opacity;
  varying float radius;

  void main() {
    float edge = length(gl_PointCoord - 0.5) * (2.0 * radius + 1.0);
    float alpha = colour.a * opacity * clamp(radius + 0.5 - edge, 0.0, 1.0);
    gl_FragColor = vec4(colour.rgb * alpha, alpha);
  }
`

/** Draws the field on the graphics card. */
export function createFieldProgram(gl: WebGLRenderingContext): FieldPainter {
  const program = gl.createProgram()
  for (const [kind, source] of [
    [gl.VERTEX_SHADER, DOT_PLACE],
    [gl.FRAGMENT_SHADER, DOT_COLOUR],
  ] as const) {
    const shader = gl.createShader(kind)
    if (!shader) continue
    gl.shaderSource(shader, source)
    gl.compileShader(shader)
    gl.attachShader(program, shader)
  }
  gl.linkProgram(program)
  gl.useProgram(program)
  gl.bindBuffer(gl.ARRAY_BUFFER, gl.createBuffer())
  const dot = gl.getAttribLocation(program, 'dot')
  gl.enableVertexAttribArray(dot)
  gl.vertexAttribPointer(dot, FLOATS_PER_DOT, gl.FLOAT, false, 0, 0)
  gl.enable(gl.BLEND)
  gl.blendFunc(gl.ONE, gl.ONE_MINUS_SRC_ALPHA)

  const uniform = (name: string) => gl.getUniformLocation(program, name)
  const [size, ratio, time] = [uniform('size'), uniform('ratio'), uniform('time')]
  const [pointer, colour] = [uniform('pointer'), uniform('colour')]
  let dots = 0

  return {
    load(points) {
      dots = points.length / FLOATS_PER_DOT
      gl.bufferData(gl.ARRAY_BUFFER, points, gl.STATIC_DRAW)
    },
    draw(frame) {
      gl.viewport(0, 0, gl.drawingBufferWidth, gl.drawingBufferHeight)
      gl.clear(gl.COLOR_BUFFER_BIT)
      gl.uniform2f(size, frame.width, frame.height)
      gl.uniform1f(ratio, frame.ratio)
      gl.uniform1f(time, frame.time)
      gl.uniform3f(pointer, ...frame.pointer)
      gl.uniform4f(colour, ...frame.colour)
      gl.drawArrays(gl.POINTS, 0, dots)
    },
  }
}
