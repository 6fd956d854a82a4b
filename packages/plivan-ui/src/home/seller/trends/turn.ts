/** 1 is forward, -1 is back. */
export type Direction = 1 | -1

export interface Turn {
  index: number
  /** The slide that is sliding out. */
  leaving: number | null
  direction: Direction | null
}

export const FIRST_SLIDE: Turn = { index: 0, leaving: null, direction: null }

/** Moves to another slide. The first one follows the last. */
export function turnTo(turn: Turn, to: number, direction: Direction, count: number): Turn {
  const index = ((to % count) + count) % count
  return index === turn.index ? turn : { index, leaving: turn.index, direction }
}

export type SlideState = 'on' | 'out' | 'off'

export function slideState({ index, leaving }: Turn, slide: number): SlideState {
  if (slide === index) return 'on'
  return slide === leaving ? 'out' : 'off'
}
