export interface Room {
  wall: string
  /** Where the light falls. */
  light: string
  /** For words on the wall. */
  ink: string
}

/** The colours in which the shop shows its products. */
export const ROOMS: readonly [Room, ...Room[]] = [
  { wall: '#e6d6bf', light: '#faf3e8', ink: '#4a3018' },
  { wall: '#c3cfb9', light: '#eff3e8', ink: '#23382a' },
  { wall: '#e6bda7', light: '#fbeae0', ink: '#5c2614' },
  { wall: '#b4c6d5', light: '#ebf1f6', ink: '#1b3348' },
  { wall: '#e0bc72', light: '#faecc9', ink: '#4f3106' },
  { wall: '#c9bbd2', light: '#f3edf6', ink: '#38254a' },
  { wall: '#d59c7f', light: '#f6e0d2', ink: '#4c1d0c' },
  { wall: '#afbfb1', light: '#e8eee5', ink: '#20332a' },
]

export const roomOf = (look: number) => ROOMS[look % ROOMS.length] ?? ROOMS[0]
