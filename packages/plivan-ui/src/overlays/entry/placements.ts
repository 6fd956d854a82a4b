import { type Box, CH, CW } from './canvas.ts'

interface Placement {
  /** The aspect ratio of the frame. */
  ratio: string
  /** The margins that the app's own texts and buttons cover, as shares of the frame. */
  safe: { top: number; bottom: number; left: number; right: number }
  /** The top and bottom of the visible frame, as shares of the canvas. */
  crop?: [top: number, bottom: number]
  /** The app's buttons over the video. */
  buttons?: Box[]
  /** The key of the screen that `APPUI` draws. */
  ui: string
}

/** Where an ad can run, and what the app shows over it. */
export const PLACEMENTS = {
  ig_reels: {
    ratio: '9:16',
    safe: { top: 0.125, bottom: 0.3, left: 0.045, right: 0.045 },
    buttons: [{ x: 304, y: 336, w: 56, h: 270 }],
    ui: 'igreels',
  },
  ig_stories: {
    ratio: '9:16',
    safe: { top: 0.14, bottom: 0.2, left: 0.045, right: 0.045 },
    ui: 'igstories',
  },
  ig_feed: {
    ratio: '4:5',
    safe: { top: 0.03, bottom: 0.03, left: 0.045, right: 0.045 },
    crop: [95 / CH, 545 / CH],
    ui: '',
  },
  fb_reels: {
    ratio: '9:16',
    safe: { top: 0.125, bottom: 0.3, left: 0.045, right: 0.045 },
    buttons: [{ x: 304, y: 340, w: 56, h: 230 }],
    ui: 'fbreels',
  },
  fb_stories: {
    ratio: '9:16',
    safe: { top: 0.14, bottom: 0.2, left: 0.045, right: 0.045 },
    ui: 'fbstories',
  },
  tiktok: {
    ratio: '9:16',
    safe: { top: 0.125, bottom: 0.28, left: 0.045, right: 0.045 },
    buttons: [{ x: 300, y: 270, w: 60, h: 310 }],
    ui: 'tiktok',
  },
} satisfies Record<string, Placement>

export type PlacementKey = keyof typeof PLACEMENTS

/** The part of the frame that the app does not cover. */
export interface SafeRect extends Box {
  frame: Box
  /** The app's buttons, each with a small margin. */
  buttons: Box[]
}

const AROUND_BUTTONS = 6
const DISCLAIMER_SHARE = 0.4

export function safeRect(key: PlacementKey, { disclaimer = false } = {}): SafeRect {
  const placement: Placement = PLACEMENTS[key]
  const { top, bottom, left, right } = placement.safe
  const [from, to] = placement.crop ?? [0, 1]
  const frame = { x: 0, y: from * CH, w: CW, h: (to - from) * CH }
  const below =
    disclaimer && placement.ratio === '9:16' ? Math.max(bottom, DISCLAIMER_SHARE) : bottom
  return {
    x: left * CW,
    y: frame.y + top * frame.h,
    w: CW * (1 - left - right),
    h: frame.h * (1 - top - below),
    frame,
    buttons: (placement.buttons ?? []).map((button) => grown(button, AROUND_BUTTONS)),
  }
}

export const grown = ({ x, y, w, h }: Box, by: number): Box => ({
  x: x - by,
  y: y - by,
  w: w + 2 * by,
  h: h + 2 * by,
})
