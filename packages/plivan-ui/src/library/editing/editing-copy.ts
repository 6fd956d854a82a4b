import { plural } from '../../lib/words.ts'

const seconds = (value: number) => value.toFixed(1)

/** For an item that already has text. The same for videos and pictures. */
const EDIT = {
  title: 'Change the text',
  line: 'Your layers are all still there',
  action: 'Open editor',
}

export const EDITING_COPY = {
  open: 'Open editor',
  add: {
    video: {
      title: 'Make it yours',
      line: 'Text, stickers, cuts and crops',
      action: 'Open editor',
    },
    image: { title: 'Make it yours', line: 'Text, stickers and crops', action: 'Open editor' },
  },
  edit: { video: EDIT, image: EDIT },
  onIt: { video: 'On this video', image: 'On this picture' },
  cut: 'Cut',
  parts: (parts: number, length: number) => `${plural(parts, 'part')}, ${seconds(length)} s`,
  crop: 'Crop',
  cropped: (shape: string, width: number, height: number) => `${shape}, ${width} × ${height}`,
  captions: (style: string) => `Captions, ${style}`,
  lines: (lines: number) => plural(lines, 'line'),
  span: (start: number, end: number) => `${seconds(start)} – ${seconds(end)} s`,
  editNote: 'Saving a change makes a new video. This one stays.',
  colour: (name: string | undefined, colour: string) => (name ? `${name}: ${colour}` : colour),
  sourceGone: 'What this text was put on is not in your Library any more.',
  chat: {
    unsupported: 'This server cannot put text on videos yet.',
    otherFrame: (name: string) => `“${name}” is not 9:16, the shape that the editor takes.`,
    notListed: (name: string) => `“${name}” is not in your Library.`,
    savedNotListed: (name: string) =>
      `“${name}” is approved, but not in your Library yet. Open the editor from there in a moment.`,
    failed: (reason: string) => `The editor did not open. ${reason}`,
  },
}
