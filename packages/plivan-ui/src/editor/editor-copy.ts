import { CAPTION_STYLE_NAMES } from '../overlays/entry/design-limits.ts'

/** Formats a time as "01:05.3", or from one hour on as "1:01:05.3". */
function clock(seconds: number) {
  const all = Number.isFinite(seconds) && seconds > 0 ? Math.round(seconds * 10) : 0
  const two = (value: number) => String(Math.floor(value)).padStart(2, '0')
  const rest = `${two((all / 10) % 60)}.${all % 10}`
  const minutes = Math.floor(all / 600)
  return minutes < 60
    ? `${two(minutes)}:${rest}`
    : `${Math.floor(minutes / 60)}:${two(minutes % 60)}:${rest}`
}

const seconds = (value: number) => value.toFixed(1)

export const TEXT_EDITOR_COPY = {
  clock,
  seconds,
  untitled: 'Untitled',

  refused: {
    split: {
      layer: 'Move the playhead onto the overlay to split it.',
      line: 'Move the playhead onto the line to split it.',
      clip: 'Move the playhead further into the part to split it.',
    },
    full: {
      layer: 'No more than 20 overlays fit.',
      line: 'The captions have 200 lines, which is the most they take.',
      clip: 'The video has 50 parts, which is the most it takes.',
    },
    trim: {
      start: 'Too little would be left. Move the playhead back.',
      end: 'Too little would be left. Move the playhead on.',
    },
  },

  save: {
    name: 'Name',
    cancel: 'Cancel',
    saving: 'Saving',
    suffix: ', with text',
    nothing: 'There is nothing to save yet. Add a text, or cut or crop first.',
    unwritten: (text: string) =>
      `“${text}” waits for your own words. Type them first, or delete the overlay.`,
    uploading: 'Your picture is still uploading. Save once it is there.',
    unanswered: 'No answer came. Save again: what was saved already is not saved twice.',
    video: {
      action: 'Save as new video',
      title: 'Save as a new video',
      before: 'It goes to your Library.',
      after: 'stays as it is.',
      confirm: 'Save video',
    },
    picture: {
      action: 'Save as new picture',
      title: 'Save as a new picture',
      before: 'It goes to your Library.',
      after: 'stays as it is.',
      confirm: 'Save picture',
    },
  },
  leave: {
    title: 'Leave without saving?',
    text: 'Your changes are not in the Library yet.',
    leave: 'Leave',
    stay: 'Keep editing',
  },
  head: {
    close: 'Close the editor',
    unsaved: 'Changes not saved yet',
    length: (value: number, whole: number) =>
      value > 0
        ? `${seconds(value)} s${whole - value > 0.05 ? ` of ${seconds(whole)} s` : ''}`
        : '',
  },
  rail: {
    label: 'Tools',
    tools: { add: 'Add', captions: 'Captions', video: 'Video', crop: 'Crop', picture: 'Picture' },
  },
  menu: {
    playhead: (value: number) => `Playhead at ${clock(value)}`,
    caption: (words: string) => `Caption “${words}”`,
    video: 'Whole video',
    split: 'Split here',
    trimStart: {
      layer: 'Start it here',
      line: 'Start the line here',
      clip: 'Start the part here',
    },
    trimEnd: { layer: 'End it here', line: 'End the line here', clip: 'End the part here' },
    delete: 'Delete',
    deletePart: 'Delete part',
    offIt: 'Not at the playhead.',
    wholeVideo: 'It is the only part of the video.',
    keys: { split: 'S', trimStart: 'Q', trimEnd: 'W', delete: 'Del' },
  },
  time: {
    title: 'On screen',
    from: 'From',
    fromLabel: 'Shows from, in seconds',
    to: 'to',
    toLabel: 'Shows to, in seconds',
    unit: 's',
    notATime: 'That is not a time. Type seconds, such as 3.5.',
    startTooLate: (least: number, latest: number) =>
      `Too late: it shows for at least ${seconds(least)} s, so start it at ${seconds(latest)} s or before.`,
    endTooEarly: (least: number, earliest: number) =>
      `Too early: it shows for at least ${seconds(least)} s, so end it at ${seconds(earliest)} s or after.`,
  },
  part: {
    title: (position: number, count: number) => `Part ${position} of ${count}`,
    whole: 'Whole video',
    length: (value: number) => `${seconds(value)} s long`,
    trim: 'Trim',
    start: 'Start',
    startLabel: 'Start of the part, in seconds of the uncut video',
    end: 'end',
    endLabel: 'End of the part, in seconds of the uncut video',
    note: 'Seconds of the uncut video.',
    endPastVideo: (length: number) => `The video ends at ${seconds(length)} s.`,
    startTooLate: (least: number, latest: number) =>
      `Too late: a part lasts at least ${seconds(least)} s, so start it at ${seconds(latest)} s or before.`,
    endTooEarly: (least: number, earliest: number) =>
      `Too early: a part lasts at least ${seconds(least)} s, so end it at ${seconds(earliest)} s or after.`,
    splitAt: 'Split at the playhead',
    delete: 'Delete part',
    move: (key: string) => `${key}← and ${key}→ move it.`,
  },
  selection: {
    none: 'Nothing selected',
    hints: [
      'Press anything on the video to change it.',
      'Drag it to move it, pull a corner to resize.',
      'Right-click for split, trim and delete.',
    ],
    facts: 'In this video',
    cut: (parts: number) => (parts > 1 ? `${parts} parts` : 'Whole video'),
    span: (start: number, end: number) => `${seconds(start)} – ${seconds(end)} s`,
  },
  layer: { logo: 'Your logo, drawn as it is', sticker: 'Your sticker, drawn as it is' },
  words: {
    title: 'Words',
    none: 'This one has no words to change.',
    limit: (most: number) => `At most ${most} characters`,
    full: 'No more characters fit.',
    tooLong: (least: number) =>
      `So many words cannot be read on a phone. Letters need ${least} px; use fewer words.`,
    slots: {
      shop: 'Shop',
      site: 'Website',
      line: 'Line',
      offer: 'Offer',
      sentence: 'Sentence',
      hook: 'Hook',
      code: 'Code',
      dates: 'Dates',
      price: 'Price',
      was: 'Price before',
      event: 'Event',
      extra: 'Extra',
      band: 'Band',
      small: 'Small line',
      btn: 'Button',
    },
  },
  colours: {
    title: 'Colour',
    any: 'Any colour',
    anyFor: (part: string) => `${part}: any colour`,
    reset: 'Back to its own colours',
  },
  size: {
    title: 'Size',
    smaller: 'Smaller',
    bigger: 'Bigger',
    picture: (side: number) => `${side} px in the finished file.`,
    full: 'It fills the video.',
    box: 'Pull its corners around the product.',
    noLetters: 'It has no letters to measure.',
    letters: (size: number, least: number) =>
      `Smallest letters ${size} px, readable from ${least} px.`,
    alreadySmall: (size: number, least: number) =>
      `Its smallest letters have ${size} px, less than the ${least} px that can be read.`,
    smallest: (least: number) => `The smallest size: letters stay at ${least} px.`,
  },
  order: {
    title: 'Order',
    forward: 'Bring forward',
    back: 'Send back',
    duplicate: 'Duplicate',
    delete: 'Delete',
    full: (most: number) => `No more than ${most} overlays fit.`,
  },
  band: { title: 'Place', places: { top: 'Top', middle: 'Middle', bottom: 'Bottom' } },
  still: {
    title: 'On the picture',
    animated: 'Animated',
    static: 'Static',
    frame: 'Moment of its entrance',
    first: 'First',
    last: 'Last',
    atRest: 'At rest',
    at: (value: number) => `At ${value.toFixed(2)} s`,
    hint: 'The picture shows it as it is at this moment.',
    hintEndless: 'It never stops by itself. The picture shows it as it is at this moment.',
  },
  captions: {
    styles: CAPTION_STYLE_NAMES,
    lines: 'Words',
    lineAt: (start: number) => `Words from ${seconds(start)} s on`,
    lineFull: 'This line is full. Split it to go on in the next.',
    colours: { k1: 'Spoken word', k2: 'Other words' },
    lead: 'Your script, in step with the video.',
    add: 'Add captions',
    again: 'Make captions again',
    noScript: 'This video has no script. You get one empty line to type in.',
    style: 'Style',
    sample: 'is warm all the way',
    removeAll: 'Delete captions',
    removeLine: 'Delete line',
  },
  add: {
    title: 'Add to your video',
    lead: 'Press a look to put it on the video.',
    pictureTitle: 'Add to your picture',
    pictureLead: 'Looks stand still on it until you let them move.',
    full: (most: number) => `No more than ${most} overlays fit.`,
    search: 'Search looks and stickers',
    looks: 'Looks',
    motion: 'Motion',
    motions: { all: 'All', animated: 'Animated', static: 'Static' },
    putOnVideo: (name: string) => `Put “${name}” on the video`,
    putOnPicture: (name: string, animated: boolean) =>
      `Put “${name}” on the picture${animated ? ', can move' : ''}`,
    noMatch: (query: string) => `Nothing here matches “${query}”.`,
    nothing: 'No look is like that.',
  },
  stickers: {
    title: 'Your stickers',
    upload: 'Upload',
    uploading: 'Uploading',
    uploadHint: 'A PNG without a background works best',
    addLogo: 'Add logo',
    addLogoHint: 'Opens the settings of your account',
    search: {
      upload: 'upload sticker picture',
      sticker: 'sticker',
      'add-logo': 'add your logo',
      logo: 'logo',
    },
    added: (name: string) => `“${name}” is on the video`,
    addedToPicture: (name: string) => `“${name}” is on the picture`,
    unreadable: (name: string) => `“${name}” could not be read`,
  },
  cropTool: {
    title: 'Crop',
    lead: 'Pick a shape, then drag it over the video.',
    pictureLead: 'Pick a shape, then drag it over the picture.',
    names: { '9:16': '9:16', '4:5': '4:5', '1:1': '1:1', free: 'Free' },
    uses: { '9:16': 'Reels and Stories', '4:5': 'Feed', '1:1': 'Square', free: 'Any shape' },
    done: 'Done',
    whole: 'Use the whole video',
    wholePicture: 'Use the whole picture',
  },
  video: {
    title: 'Video',
    lead: 'Pull the edges to trim the part.',
    choose: 'Pick a part to trim it.',
    startHere: 'Start here',
    endHere: 'End here',
    elsewhere: 'The playhead is in another part.',
    parts: 'Parts',
    length: (value: number) => `${seconds(value)} s`,
    delete: (name: string) => `Delete ${name.toLowerCase()}`,
    onlyPart: 'The only part of the video cannot go',
  },
  picture: {
    title: 'Picture',
    lead: 'Show all of it or a part.',
    crop: 'Crop',
    cropped: (shape: string) => `Cropped to ${shape}.`,
    whole: 'The whole picture is used.',
    savesAs: 'Saved as',
    kinds: { animated: 'A short video', static: 'A picture' },
    hints: [
      'Press anything on the picture to change it.',
      'Drag it to move it, pull a corner to resize.',
    ],
  },
  guide: {
    label: 'App view',
    hint: 'Shows what the app lays over the video',
    drawing: 'The buttons of the app over the video',
    frames: { off: 'Off', ig_reels: 'Reels' },
  },
  stage: {
    selected: (name: string) => `${name}, selected`,
    label: 'Stage',
    failed: 'This didn’t load',
    failedText: 'Nothing in your Library has changed.',
    retry: 'Try again',
  },
  crop: {
    frame: 'The part of the video that is kept',
    label: (shape: string, width: number, height: number) => `${shape} · ${width} × ${height}`,
    handles: {
      nw: 'Top left corner',
      n: 'Top edge',
      ne: 'Top right corner',
      e: 'Right edge',
      se: 'Bottom right corner',
      s: 'Bottom edge',
      sw: 'Bottom left corner',
      w: 'Left edge',
    },
  },
  tools: {
    label: 'Editing',
    split: 'Split',
    trim: 'Trim',
    trimHint: 'Shows the grips of a part',
    delete: 'Delete',
    undo: 'Undo',
    redo: 'Redo',
    zoomOut: 'Zoom out',
    zoomIn: 'Zoom in',
    zoom: 'Zoom',
    zoomValue: (pixels: number) => `${pixels} pixels a second`,
    keys: { split: 'S', delete: 'Del', undo: 'Ctrl+Z', redo: 'Ctrl+Shift+Z' },
    macKeys: { split: 'S', delete: '⌫', undo: '⌘Z', redo: '⌘⇧Z' },
  },
  transport: {
    play: 'Play',
    pause: 'Pause',
    space: 'Space',
    soundOn: 'Turn the sound on',
    soundOff: 'Turn the sound off',
    length: (value: number) => `${seconds(value)} seconds long`,
  },
  timeline: {
    label: 'Timeline',
    playhead: 'Playhead',
    at: (value: number) => `${seconds(value)} seconds`,
    tick: (value: number) => `${value}s`,
    overlays: 'Overlays',
    captions: 'Captions',
    video: 'Video',
    picture: 'Picture',
    emptyLine: 'No words',
    bar: (name: string, { start, end }: { start: number; end: number }) =>
      `${name}, ${seconds(start)} to ${seconds(end)} s`,
    partName: (position: number) => `Part ${position}`,
    part: ({ name, position, count }: PartPlace, length: number) =>
      `${name}, part ${position} of ${count}, ${seconds(length)} seconds`,
    partTitle: ({ name, position, count }: PartPlace, length: number) =>
      `${name} · part ${position} of ${count} · ${seconds(length)} s`,
  },
}

interface PartPlace {
  name: string
  /** Starts at 1. */
  position: number
  count: number
}
