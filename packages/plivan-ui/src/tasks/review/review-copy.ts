import { num } from '../../lib/figures.ts'
import { plural } from '../../lib/words.ts'
import type { TaskVerdict } from '../../work/record/task-record.ts'

type Said = Record<TaskVerdict['press'], (count: number) => string>

const all = (count: number) => (count === 1 ? 'it' : `all ${count}`)

/** The texts for the review of a chat's results. */
export const REVIEW_COPY = {
  groups: {
    review: 'To review',
    generating: 'Being made',
    done: 'Ready',
    replaced: 'Changed',
    out: 'Not made or left out',
    earlier: 'Made from',
  },
  row: { earlier: 'Show earlier ones', later: 'Show more' },
  kinds: { image: 'Picture', video: 'Video', keyframes: 'Key frames', product_samples: 'Sample' },
  status: {
    rendering: 'being made',
    approved: 'approved',
    framesApproved: 'approved, the video starts once all are decided',
    declined: 'being changed',
    skipped: 'left out',
    done: 'approved',
    failed: 'not made',
    replaced: 'changed',
    earlier: 'earlier one in use',
  },
  /** Replaces some of the words in `status` once the run has ended. */
  leftAt: { rendering: 'not finished', declined: 'not changed' },
  editor: {
    title: 'Make it yours',
    line: 'Text, stickers, cuts and crops',
    open: 'Open editor',
    opens: 'Opens in the editor',
    approveAndOpen: 'Approve and open',
    opening: 'Opening',
  },
  approve: 'Approve',
  approveAll: (count: number) => `Approve ${all(count)}`,
  approved: 'Approved',
  sentIn: (seconds: number) => `sent in ${seconds} s`,
  sending: 'Sending…',
  undo: 'Undo',
  change: 'Ask for a change',
  changeName: (name: string) => `Ask for a change of ${name}`,
  skip: 'Leave it out',
  retry: 'Try again',
  failed: 'Could not be made',
  changing: 'A new version is on its way',
  full: (name: string) => `Look at ${name} in full`,
  pointAt: (name: string) => `Point at what should change in ${name}`,
  below: (version: number) => `Version ${version} is below`,
  earlierTitle: (kind: string, version: number) => `${kind}, version ${version}`,
  waitingAbove: (count: number) =>
    `${plural(count, 'result')} further up ${count === 1 ? 'waits' : 'wait'} too`,
  seconds: (seconds: number) => `${Math.round(seconds)} s`,
  download: 'Download',
  downloadName: (name: string) => `Download ${name}`,
  upload: {
    button: 'Upload',
    title: 'Upload to a campaign',
    name: (name: string) => `Upload ${name} to a campaign`,
    ready: (name: string) => `${name} can be uploaded now.`,
    notListed: (name: string) => `${name} is not in the Library yet. Try again in a moment.`,
    failed: (reason: string) => `The upload did not start. ${reason}`,
  },
  notes: {
    title: 'Your notes',
    on: (card: string) => `Your notes on ${card}`,
    doneIn: (version: number) => `Done in version ${version}`,
    pin: (n: number) => `Note ${n}`,
    remove: (n: number) => `Remove note ${n}`,
    label: 'What should change here?',
    hint: 'Enter pins it',
    click: 'Click where something should change',
    make: (version: number, notes: number) =>
      `Make version ${version} from ${plural(notes, 'note')}`,
    tooMany: (max: number) => `A picture takes at most ${max} notes. Remove some of them.`,
    tooLong: (max: number) => `A note takes at most ${max} characters. Make it shorter.`,
  },
  target: {
    pin: 'What should change here?',
    review: 'Say what should be different',
    finished: 'Say what the next version should do better',
  },
  full_view: {
    notMade: (reason: string | null) => `This one could not be made. ${reason ?? ''}`.trim(),
    beingMade: 'This one is being made. It appears here by itself.',
    change: 'Change',
    stopEditing: 'Don’t change it',
    category: 'What is it?',
    categoryHint: 'Decides which ads we learn from.',
    other: 'Something else',
    otherLabel: 'What is it, in your words?',
    checked: 'Checked before you saw it',
    versions: 'Earlier versions',
    earlier: 'Made from',
    says: 'Says',
    heard: 'We heard',
    heardNothing: 'We heard nobody speak.',
    match: { match: 'As written', mismatch: 'Not as written', silent: 'Silent' },
    person: (name: string) => `${name} is on camera, as you chose`,
    personPicked: (name: string) => `${name} is on camera`,
    asked: 'You asked for',
  },
  check: {
    alone: 'Worth a look',
    fromAd: 'Different from the ad',
    fromVideo: 'Different from the video',
    sameAsAd: 'No differences from the ad.',
    sameAsVideo: 'No differences from the video.',
    lookedAt: (what: string) => `We looked at ${what}.`,
    kinds: { cuts: 'the cuts', framing: 'the framing', product: 'the product', words: 'the words' },
  },
  followed: {
    own: 'Follows your ad',
    competitor: 'Follows the ad',
    unnamed: 'Follows ad',
    described: (brand: string, format: string | null, hook: string | null) =>
      [`Follows an ad by ${brand}`, format, hook && `“${hook}”`].filter(Boolean).join(' · '),
    purchases: (count: number) => plural(count, 'purchase'),
    roas: (roas: number) => `${roas.toFixed(1)} back per 1 spent`,
    spend: (spend: number) => `${num(Math.round(spend))} spent`,
    paused: '(paused)',
  },
  music: { off: 'Remove music', on: 'Put music back', busy: 'Changing the music…' },
  gate: {
    frames: (videos: number) => `Make ${plural(videos, 'video')} from these key frames`,
    make: (videos: number) => (videos === 1 ? 'Make it' : `Make all ${videos}`),
  },
  offer: {
    title: (version: number) => `Make version ${version} of this video?`,
    price: (credits: number) => `This costs ${num(credits)} credits.`,
    moved: (credits: number) =>
      `The price has changed. It is ${num(credits)} credits now. Nothing was spent.`,
    confirm: 'Make it',
    cancel: 'Not now',
    oneAtATime: 'Decide on the offer above first.',
    outdated: 'This video has a newer version by now. Your words are in the message box.',
    elsewhere: (chat: string) => `The change in “${chat}” waits for your yes.`,
    short: 'There are not enough credits for this change.',
    noAnswer: (reason: string) => `${reason} The change has not begun, and nothing was spent.`,
  },
  /** The operator's decisions, worded as their own messages in the chat. */
  said: {
    makeVersion: (version: number) => `Make version ${version} from my notes`,
    results: {
      approve: (count) => (count === 1 ? 'Approve it' : `Approve ${count}`),
      approveAll: (count) => `Approve ${all(count)}`,
      decline: (count) => (count === 1 ? 'Change it' : `Change ${count}`),
      makeVersion: () => 'Make a new version',
      skip: (count) => (count === 1 ? 'Leave it out' : `Leave ${count} out`),
    } satisfies Said,
    frames: {
      approve: (count) =>
        count === 1
          ? 'Make the video from these key frames'
          : `Make ${count} videos from these key frames`,
      approveAll: (count) => `Make ${count === 1 ? 'the video' : `all ${count} videos`}`,
      decline: () => 'Change the key frames',
      makeVersion: () => 'Make new key frames',
      skip: (count) => (count === 1 ? 'Leave this video out' : `Leave ${count} videos out`),
    } satisfies Said,
  },
  refused: {
    hasNotes: (name: string) =>
      `Your notes on ${name} are not sent yet. Send them, or remove them to approve it.`,
    isEdited: 'The message box asks what should change in it. Send that, or don’t change it.',
    category: {
      pick: 'Say first what this product is.',
      type: 'Type first what this product is.',
    },
    noteTooLong: (max: number) => `This is too long. Keep it under ${num(max)} characters.`,
    afterwards: {
      approve: (chat: string, reason: string) => `Nothing was approved in “${chat}”. ${reason}`,
      skip: (chat: string, reason: string) => `Nothing was left out in “${chat}”. ${reason}`,
    },
    notSent: (reason: string) => `Nothing has changed. ${reason}`,
    partlySent: (reason: string) => `Only some of them are being changed. ${reason}`,
    allApproved: 'You have just pressed “Approve” for all that waited, so nothing is changed.',
    aboutOther:
      'What you are writing is about another result. Send it first, or take that result off.',
    decidedSince:
      'The result that you wrote about cannot be changed any more. Send the words again to say them to the whole chat.',
    noNewRound: 'This server cannot begin a new round while results wait.',
  },
}
