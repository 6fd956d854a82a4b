export type GlyphShape =
  | { tag: 'path'; d: string; solid?: true }
  | { tag: 'circle'; cx: number; cy: number; r: number }
  | { tag: 'rect'; x: number; y: number; width: number; height: number; rx: number }

const path = (d: string): GlyphShape => ({ tag: 'path', d })
const solid = (d: string): GlyphShape => ({ tag: 'path', d, solid: true })
const circle = (cx: number, cy: number, r: number): GlyphShape => ({ tag: 'circle', cx, cy, r })
const rect = (x: number, y: number, width: number, height: number, rx = 3): GlyphShape => ({
  tag: 'rect',
  x,
  y,
  width,
  height,
  rx,
})
const dot = (cx: number, cy: number, r = 1.1) =>
  solid(`M${cx - r} ${cy}a${r} ${r} 0 1 0 ${2 * r} 0a${r} ${r} 0 1 0 ${-2 * r} 0Z`)

/** A four-pointed star with concave sides. */
function star(cx: number, cy: number, r: number) {
  const [near, far] = [r * 0.17, r * 0.36]
  return [
    `M${cx} ${cy - r}`,
    `C${cx + near} ${cy - far} ${cx + far} ${cy - near} ${cx + r} ${cy}`,
    `C${cx + far} ${cy + near} ${cx + near} ${cy + far} ${cx} ${cy + r}`,
    `C${cx - near} ${cy + far} ${cx - far} ${cy + near} ${cx - r} ${cy}`,
    `C${cx - far} ${cy - near} ${cx - near} ${cy - far} ${cx} ${cy - r}Z`,
  ].join('')
}

const ROUND = circle(12, 12, 8.4)
const SQUARE = rect(4, 4, 16, 16)
const BUBBLE = path(
  'M7 4.5h10a3 3 0 0 1 3 3v7a3 3 0 0 1-3 3h-4.5l-4.5 3v-3H7a3 3 0 0 1-3-3v-7a3 3 0 0 1 3-3Z',
)
const TRAY = path('M4 15.5V17a3 3 0 0 0 3 3h10a3 3 0 0 0 3-3v-1.5')
const PENCIL = path('M4.5 19.5l.9-4 10-10a2.2 2.2 0 0 1 3.1 3.1l-10 10Z')
const SPEAKER = path('M4 9.5v5h3.3l4.7 4v-13l-4.7 4Z')

/** Each glyph is drawn between 3.5 and 20.5 in a 24 by 24 box. Check every change at 14 px too. */
export const GLYPHS = {
  'ai-create': [
    path('M12 4H7a3 3 0 0 0-3 3v10a3 3 0 0 0 3 3h10a3 3 0 0 0 3-3v-5'),
    solid(star(17, 7, 3.8)),
  ],
  alert: [
    path('M10.3 5 3.9 16.2a2 2 0 0 0 1.7 3h12.8a2 2 0 0 0 1.7-3L13.7 5a2 2 0 0 0-3.4 0Z'),
    path('M12 9.3v3.6'),
    dot(12, 15.9, 1),
  ],
  archive: [
    rect(3.6, 4.5, 16.8, 4.5, 1.5),
    path('M5.5 9v7.5a3 3 0 0 0 3 3h7a3 3 0 0 0 3-3V9M10 13h4'),
  ],
  'arrow-down': [path('M12 4.5v15M6 13.5l6 6 6-6')],
  'arrow-left': [path('M19.5 12h-15M10.5 6l-6 6 6 6')],
  'arrow-right': [path('M4.5 12h15M13.5 6l6 6-6 6')],
  'arrow-up': [path('M12 19.5v-15M6 10.5l6-6 6 6')],
  bell: [
    path(
      'M6.5 9.8a5.5 5.5 0 0 1 11 0c0 3 .7 4.6 1.6 5.7.4.5.1 1.2-.5 1.2H5.4c-.6 0-.9-.7-.5-1.2.9-1.1 1.6-2.7 1.6-5.7Z',
    ),
    path('M10.2 20h3.6'),
  ],
  bookmark: [path('M6.5 20V7a3 3 0 0 1 3-3h5a3 3 0 0 1 3 3v13L12 16Z')],
  bot: [rect(4, 8, 16, 12), path('M12 8V4.2'), dot(9, 14, 1.2), dot(15, 14, 1.2)],
  box: [
    path('M12 3.7l7.2 4.1v8.4L12 20.3l-7.2-4.1V7.8Z'),
    path('M4.8 7.8L12 12l7.2-4.2M12 12v8.3'),
  ],
  calendar: [rect(4, 5.5, 16, 14.5), path('M4 10.5h16M8.5 3.6v3.6M15.5 3.6v3.6')],
  card: [rect(3.6, 5.5, 16.8, 13), path('M3.6 10h16.8M7.5 14.5h3')],
  chart: [rect(4, 12.5, 4, 7.5, 1.6), rect(10, 4, 4, 16, 1.6), rect(16, 8.5, 4, 11.5, 1.6)],
  check: [path('M5 12.6l4.6 4.6L19 7.4')],
  'check-circle': [ROUND, path('M8.4 12.3l2.5 2.5 4.7-5')],
  'chevron-down': [path('M6.5 9.5l5.5 5.5 5.5-5.5')],
  'chevron-left': [path('M14.5 6.5L9 12l5.5 5.5')],
  'chevron-right': [path('M9.5 6.5L15 12l-5.5 5.5')],
  'chevron-up': [path('M6.5 14.5L12 9l5.5 5.5')],
  circle: [ROUND],
  clock: [ROUND, path('M12 7.5V12l3 2')],
  copy: [
    rect(8.5, 8.5, 11.5, 11.5),
    path('M5.6 15.3A3 3 0 0 1 4 12.6V7a3 3 0 0 1 3-3h5.6a3 3 0 0 1 2.7 1.6'),
  ],
  credit: [ROUND, solid(star(12, 12, 4.6))],
  crop: [path('M7 3.5V14a3 3 0 0 0 3 3h10.5'), path('M3.5 7H14a3 3 0 0 1 3 3v10.5')],
  dollar: [
    path('M12 3.5v17'),
    path(
      'M16.7 8.2A3.4 3.4 0 0 0 13.4 6h-2.8a3 3 0 0 0 0 6h2.8a3 3 0 0 1 0 6h-2.8a3.4 3.4 0 0 1-3.3-2.2',
    ),
  ],
  download: [path('M12 4v11M7.5 10.5L12 15l4.5-4.5'), TRAY],
  edit: [PENCIL, path('M13.2 7.7l3.1 3.1')],
  external: [
    path('M14 4h6v6M20 4l-8.5 8.5'),
    path('M10 5.5H7a3 3 0 0 0-3 3V17a3 3 0 0 0 3 3h8.5a3 3 0 0 0 3-3v-3'),
  ],
  eye: [
    path('M3.5 12C5.3 8.2 8.4 6 12 6s6.7 2.2 8.5 6c-1.8 3.8-4.9 6-8.5 6s-6.7-2.2-8.5-6Z'),
    circle(12, 12, 2.6),
  ],
  file: [
    path('M13.5 4H8a3 3 0 0 0-3 3v10a3 3 0 0 0 3 3h8a3 3 0 0 0 3-3V9.5Z'),
    path('M13.5 4v3.5a2 2 0 0 0 2 2H19'),
  ],
  film: [SQUARE, path('M8.5 4v16M15.5 4v16M4 12h4.5M15.5 12H20')],
  flag: [path('M6 20.5v-16M6 5h12l-2.6 4L18 13H6')],
  folder: [
    path(
      'M4 16.5v-9a3 3 0 0 1 3-3h2.2a2 2 0 0 1 1.4.6L12.5 7H17a3 3 0 0 1 3 3v6.5a3 3 0 0 1-3 3H7a3 3 0 0 1-3-3Z',
    ),
  ],
  generate: [
    path('M12.5 4H7a3 3 0 0 0-3 3v10a3 3 0 0 0 3 3h10a3 3 0 0 0 3-3v-5.5'),
    solid('M9.8 9.4v5.2l4.5-2.6Z'),
    solid(star(17.8, 6.2, 3.3)),
  ],
  globe: [
    ROUND,
    path('M3.6 12h16.8'),
    path(
      'M12 3.6c2.3 2.3 3.5 5.2 3.5 8.4s-1.2 6.1-3.5 8.4c-2.3-2.3-3.5-5.2-3.5-8.4s1.2-6.1 3.5-8.4Z',
    ),
  ],
  google: [path('M18 6.1A8.4 8.4 0 1 0 20.4 12h-7.9')],
  grid: [
    rect(4, 4, 6.5, 6.5, 2),
    rect(13.5, 4, 6.5, 6.5, 2),
    rect(4, 13.5, 6.5, 6.5, 2),
    rect(13.5, 13.5, 6.5, 6.5, 2),
  ],
  help: [ROUND, path('M9.5 9.7a2.5 2.5 0 1 1 3.8 2.1c-.9.6-1.3 1-1.3 1.9'), dot(12, 16.5, 1)],
  history: [path('M4 4.5V9h4.5'), path('M4.2 9A8.4 8.4 0 1 1 3.6 12'), path('M12 7.8V12l2.8 1.8')],
  home: [
    path(
      'M4.5 10.6a2 2 0 0 1 .8-1.6l5.5-4.2a2 2 0 0 1 2.4 0l5.5 4.2a2 2 0 0 1 .8 1.6V17a3 3 0 0 1-3 3h-9a3 3 0 0 1-3-3Z',
    ),
    path('M9.6 20v-3.8a2.4 2.4 0 0 1 4.8 0V20'),
  ],
  image: [SQUARE, circle(9, 9, 1.5), path('M5 18.5l4.6-4.6 2.9 2.9 3.4-3.9 4.1 4.1')],
  info: [ROUND, path('M12 11.3v4.9'), dot(12, 8, 1)],
  instagram: [rect(4, 4, 16, 16, 4.8), circle(12, 12, 3.5), dot(16.3, 7.7, 1)],
  layers: [path('M12 3.8l8 4.3-8 4.3-8-4.3Z'), path('M4 12.2l8 4.3 8-4.3M4 16l8 4.3 8-4.3')],
  layout: [SQUARE, path('M4 9.5h16M10 9.5V20')],
  link: [
    path('M9.7 14.3l4.6-4.6'),
    path('M10.8 7.7l2-2a3.9 3.9 0 0 1 5.5 5.5l-2 2'),
    path('M13.2 16.3l-2 2a3.9 3.9 0 0 1-5.5-5.5l2-2'),
  ],
  list: [path('M9.5 6.5H20M9.5 12H20M9.5 17.5H20'), dot(5, 6.5), dot(5, 12), dot(5, 17.5)],
  lock: [rect(5, 10.5, 14, 9.5), path('M8 10.5V8a4 4 0 0 1 8 0v2.5')],
  'log-out': [path('M10 4H7a3 3 0 0 0-3 3v10a3 3 0 0 0 3 3h3'), path('M10 12h10M16 8l4 4-4 4')],
  mail: [rect(3.6, 5.5, 16.8, 13), path('M4.6 8l7.4 5.4L19.4 8')],
  maximize: [path('M14 4h6v6M20 4l-6.5 6.5'), path('M10 20H4v-6M4 20l6.5-6.5')],
  megaphone: [
    path('M4 10.5v3A1.5 1.5 0 0 0 5.5 15H8l9 4.5v-15L8 9H5.5A1.5 1.5 0 0 0 4 10.5Z'),
    path('M8 15v3a1.8 1.8 0 0 0 3.6 0v-1.2M20.4 10.5v3'),
  ],
  message: [BUBBLE],
  meta: [
    path(
      'M12 12c-1.7-2.9-3.2-4.6-5-4.6-2 0-3.4 2-3.4 4.6s1.4 4.6 3.4 4.6c1.8 0 3.3-1.7 5-4.6s3.2-4.6 5-4.6c2 0 3.4 2 3.4 4.6s-1.4 4.6-3.4 4.6c-1.8 0-3.3-1.7-5-4.6Z',
    ),
  ],
  minus: [path('M5 12h14')],
  monitor: [rect(3.6, 4.5, 16.8, 12), path('M12 16.5V20M8.5 20h7')],
  'more-vertical': [dot(12, 5.5, 1.6), dot(12, 12, 1.6), dot(12, 18.5, 1.6)],
  move: [
    path('M12 4v16M4 12h16'),
    path(
      'M9.5 6.5L12 4l2.5 2.5M9.5 17.5L12 20l2.5-2.5M6.5 9.5L4 12l2.5 2.5M17.5 9.5L20 12l-2.5 2.5',
    ),
  ],
  package: [
    path('M4.5 9v8a3 3 0 0 0 3 3h9a3 3 0 0 0 3-3V9Z'),
    path('M4.5 9l2-3.9A2 2 0 0 1 8.3 4h7.4a2 2 0 0 1 1.8 1.1l2 3.9M12 4v5'),
  ],
  pause: [path('M8.5 5.5v13M15.5 5.5v13')],
  'pen-line': [PENCIL, path('M14 19.7h6')],
  phone: [rect(6.5, 3.6, 11, 16.8), path('M11 16.8h2')],
  play: [
    solid('M7.5 6v12a1.2 1.2 0 0 0 1.8 1l9.8-6a1.2 1.2 0 0 0 0-2l-9.8-6a1.2 1.2 0 0 0-1.8 1Z'),
  ],
  plus: [path('M12 5v14M5 12h14')],
  receipt: [
    path('M6 20V7a3 3 0 0 1 3-3h6a3 3 0 0 1 3 3v13l-3-1.8-3 1.8-3-1.8Z'),
    path('M9.7 9h4.6M9.7 13h4.6'),
  ],
  refresh: [path('M19.6 5v4.2h-4.2'), path('M19.2 9.2a7.7 7.7 0 1 0 .4 3.8')],
  scan: [
    path('M4 8.5V7a3 3 0 0 1 3-3h1.5M15.5 4H17a3 3 0 0 1 3 3v1.5'),
    path('M20 15.5V17a3 3 0 0 1-3 3h-1.5M8.5 20H7a3 3 0 0 1-3-3v-1.5M7.5 12h9'),
  ],
  scissors: [circle(6.3, 7, 2.6), circle(6.3, 17, 2.6), path('M8.5 8.5l11.5 8.3M8.5 15.5L20 7.2')],
  search: [circle(11, 11, 7), path('M16.1 16.1l4.2 4.2')],
  send: [path('M20 4L4 9.6l6.6 3.8L14.4 20ZM10.6 13.4L20 4')],
  settings: [
    path(
      'M10.4 5.5L10.6 3.6A8.5 8.5 0 0 1 13.4 3.6L13.6 5.5A6.7 6.7 0 0 1 15.5 6.3L16.9 5.1A8.5 8.5 0 0 1 18.9 7.1L17.7 8.5A6.7 6.7 0 0 1 18.5 10.4L20.4 10.6A8.5 8.5 0 0 1 20.4 13.4L18.5 13.6A6.7 6.7 0 0 1 17.7 15.5L18.9 16.9A8.5 8.5 0 0 1 16.9 18.9L15.5 17.7A6.7 6.7 0 0 1 13.6 18.5L13.4 20.4A8.5 8.5 0 0 1 10.6 20.4L10.4 18.5A6.7 6.7 0 0 1 8.5 17.7L7.1 18.9A8.5 8.5 0 0 1 5.1 16.9L6.3 15.5A6.7 6.7 0 0 1 5.5 13.6L3.6 13.4A8.5 8.5 0 0 1 3.6 10.6L5.5 10.4A6.7 6.7 0 0 1 6.3 8.5L5.1 7.1A8.5 8.5 0 0 1 7.1 5.1L8.5 6.3A6.7 6.7 0 0 1 10.4 5.5Z',
    ),
    circle(12, 12, 2.7),
  ],
  shield: [path('M12 3.8l7 2.5v5.2c0 4-2.8 7.1-7 8.7-4.2-1.6-7-4.7-7-8.7V6.3Z')],
  sliders: [path('M4 8h8.6M17.4 8H20M4 16h2.6M11.4 16H20'), circle(15, 8, 2.4), circle(9, 16, 2.4)],
  sms: [BUBBLE, dot(8.3, 11, 1), dot(12, 11, 1), dot(15.7, 11, 1)],
  sparkle: [path(star(12, 12, 8.4))],
  split: [
    path('M4 12h4l5-5h7M8 12l5 5h7'),
    path('M17.5 4.5L20 7l-2.5 2.5M17.5 14.5L20 17l-2.5 2.5'),
  ],
  star: [path('M12 3.9l2.5 5.1 5.7.8-4.1 4 1 5.6L12 16.7l-5.1 2.7 1-5.6-4.1-4 5.7-.8Z')],
  store: [
    path('M5.4 4.2h13.2l1.8 5.3a2.8 2.8 0 0 1-5.6 0 2.8 2.8 0 0 1-5.6 0 2.8 2.8 0 0 1-5.6 0Z'),
    path('M5.5 14.5V17a3 3 0 0 0 3 3h7a3 3 0 0 0 3-3v-2.5'),
  ],
  tag: [
    path(
      'M4 6a2 2 0 0 1 2-2h5.7a3 3 0 0 1 2.1.9l5.5 5.5a3 3 0 0 1 0 4.2l-4.7 4.7a3 3 0 0 1-4.2 0l-5.5-5.5a3 3 0 0 1-.9-2.1Z',
    ),
    dot(8.5, 8.5, 1.2),
  ],
  target: [ROUND, circle(12, 12, 4.4), dot(12, 12)],
  tasks: [path('M4 6.8l1.9 1.9L9 5M4 16.8l1.9 1.9L9 15'), path('M12.5 7H20M12.5 17H20')],
  trash: [
    path('M4.5 7h15M9.3 7V6a2 2 0 0 1 2-2h1.4a2 2 0 0 1 2 2v1'),
    path('M6.3 7l.7 10.2A3 3 0 0 0 10 20h4a3 3 0 0 0 3-2.8L17.7 7'),
  ],
  trending: [path('M4 17l5.5-5.5 3.5 3.5 7-7'), path('M14.5 7.5H20V13')],
  type: [path('M5 7.5V5h14v2.5M12 5v14.5M9.5 19.5h5')],
  undo: [path('M8.5 4.5L4 9l4.5 4.5'), path('M4 9h10.7a5.3 5.3 0 0 1 0 10.6H9')],
  upload: [path('M12 15V4M7.5 8.5L12 4l4.5 4.5'), TRAY],
  user: [circle(12, 8, 4), path('M4.7 20c.7-3.3 3.6-5.3 7.3-5.3s6.6 2 7.3 5.3')],
  users: [
    circle(9, 8.2, 3.6),
    path('M3.5 19.5c.4-3 2.6-4.9 5.5-4.9s5.1 1.9 5.5 4.9'),
    path('M15.7 4.9a3.6 3.6 0 0 1 0 6.6M17.8 15c1.5.8 2.5 2.4 2.7 4.5'),
  ],
  video: [rect(3.6, 6, 11.9, 12), path('M15.5 10.7l4.9-3v8.6l-4.9-3')],
  volume: [SPEAKER, path('M15.3 9.2a4 4 0 0 1 0 5.6M17.9 6.6a7.6 7.6 0 0 1 0 10.8')],
  'volume-off': [SPEAKER, path('M15.8 9.7l4.6 4.6M20.4 9.7l-4.6 4.6')],
  wallet: [
    path('M17 4H6.3a2.3 2.3 0 0 0 0 4.6H17a3 3 0 0 1 3 3V17a3 3 0 0 1-3 3H7a3 3 0 0 1-3-3V6.3'),
    dot(15.8, 14.3, 1.2),
  ],
  wand: [path('M4.5 19.5l8.5-8.5'), solid(star(16.3, 7.7, 4.2))],
  x: [path('M6 6l12 12M18 6L6 18')],
  zap: [path('M13 3.8L5.5 13.5h5.7L10.5 20.2 18.5 10.5h-6Z')],
} satisfies Record<string, GlyphShape[]>
