/** The colours of a room in which a product is shown. */
export interface Room {
  /** The unlit part of the wall. */
  wall: string
  /** The lit part of the wall. */
  light: string
  floor: string
  /** The colour of words on the wall. */
  ink: string
  /** Whether it is evening and only a lamp is on. */
  isDark: boolean
}

const day = (wall: string, light: string, floor: string, ink: string): Room => ({
  wall,
  light,
  floor,
  ink,
  isDark: false,
})

const night = (wall: string, light: string, floor: string): Room => ({
  wall,
  light,
  floor,
  ink: '#fff5e6',
  isDark: true,
})

export const ROOMS: readonly [Room, ...Room[]] = [
  day('#dfae3f', '#f9dd8c', '#ecc45f', '#472a04'),
  day('#7fa3cd', '#c2d8ef', '#9bbadd', '#10294a'),
  night('#24142f', '#6d3f72', '#452449'),
  day('#dd9a82', '#f9d3c3', '#eab49f', '#531d0d'),
  day('#5d9a86', '#a5d0c0', '#78b19d', '#08291f'),
  night('#221208', '#8a4a22', '#4a2812'),
  day('#cfbfa6', '#faf2e4', '#e6d8c1', '#3b2816'),
  day('#c96b3c', '#f0ab7c', '#dc8855', '#3a1204'),
  night('#0f2723', '#3f7466', '#1f463e'),
]

export const roomOf = (look: number) => ROOMS[look % ROOMS.length] ?? ROOMS[0]
