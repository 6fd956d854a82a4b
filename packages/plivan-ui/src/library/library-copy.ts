import { num } from '../lib/figures.ts'
import { plural, unitWord } from '../lib/words.ts'

interface Counts {
  loaded: number
  /** Null if the server does not count the items. */
  total: number | null
  /** Whether there are more pages. */
  more: boolean
  /** The number of runs that wait for a review, and how many of them have finished videos. */
  making: number
  makingAtVideos: number
  readyMade?: number
}

/** For example "248 creatives · 231 generated · 2 in the making, at the frames step". */
function countLine({ loaded, total, more, making, makingAtVideos, readyMade = 0 }: Counts) {
  const creatives = total ?? loaded
  const mark = total === null && more ? '+' : ''
  const parts = [`${num(creatives)}${mark} ${unitWord('creative', creatives)}`]
  if (readyMade > 0) parts.push(`${num(readyMade)} ready-made`)
  parts.push(`${num(Math.max(creatives - readyMade, 0))}${mark} generated`)
  if (making > 0) {
    const atVideos = Math.min(makingAtVideos, making)
    const step =
      atVideos === 0
        ? 'frames step'
        : atVideos === making
          ? 'videos step'
          : 'frames and videos steps'
    parts.push(`${num(making)} in the making, at the ${step}`)
  }
  return parts.join(' · ')
}

export const LIBRARY_COPY = {
  title: 'Library',
  sub: countLine,
  newCreative: 'New creative',
  loading: 'Loading your Library',
  grid: 'Your creatives',
  unavailable: 'Can’t show this file',
  noProduct: 'No product',
  download: 'Download',
  copyLink: 'Copy link',
  copied: 'Link copied',
  copyFailed: 'The link could not be copied',

  tags: {
    review: 'To review',
    archived: 'Archived',
    rejected: 'Declined',
    draft: 'Draft',
    text: 'With text',
    uploaded: 'Uploaded',
    version: (version: number) => `Version ${version}`,
    new: 'New',
  },
  extra: { upload: 'Upload', key_frames: 'Key frames' },

  card: {
    more: (name: string) => `More for ${name}`,
    rename: 'Rename',
    approve: 'Approve',
    approveOf: (name: string) => `Approve ${name}`,
    change: 'Say what to change',
    reviewOf: (name: string) => `Review ${name}`,
    newVersion: 'New version',
    addProduct: 'Choose a product',
    productAdded: (name: string, product: string) => `“${name}” belongs to ${product} now`,
    productFailed: (reason: string) => `The product was not saved. ${reason}`,
    performance: (cost: string) => `${cost} a purchase`,
  },
  review: {
    approved: (name: string) => `“${name}” is approved`,
    failed: (reason: string) => `Nothing has changed. ${reason}`,
    hasNotes: (name: string) =>
      `Your notes on “${name}” are not sent yet. Open it to send or remove them first.`,
  },
  music: {
    remove: 'Remove music',
    removing: 'Removing music…',
    removeTitle: 'Keeps the voice and the sounds',
    restore: 'Put music back',
    restoring: 'Putting it back…',
    restoreTitle: 'Plays the music again',
    removed: (name: string) => `“${name}” plays without music now`,
    restored: (name: string) => `“${name}” has its music back`,
    failed: (reason: string) => `The music stayed as it was. ${reason}`,
  },
  text: {
    busy: { video: 'Drawing your video', image: 'Drawing your picture' },
    notSaved: { video: 'Video not saved', image: 'Picture not saved' },
    retry: 'Try again',
    retryOf: (name: string) => `Try again: ${name}`,
    retryFailed: (reason: string) => `It could not be started again. ${reason}`,
    ready: (name: string) => `“${name}” is ready`,
    failed: (name: string) => `“${name}” could not be drawn`,
    busyAgain: (name: string) => `“${name}” is being drawn again`,
  },

  from: { chat: 'From your chat', plivan: 'From Plivan' },
  openChat: 'Open its chat',
  openChatOf: (name: string) => `Open the chat of ${name}`,
  making: {
    more: (count: number) => `+${count}`,
    moreLabel: (count: number) => `${plural(count, 'more frame')}`,
    approved: 'Approved',
    frames: (done: number, total: number) =>
      done > 0 ? `${done} of ${total} frames approved` : plural(total, 'frame'),
    of: (position: number, of: number) => `Video ${position} of ${of}`,
  },
  waiting: {
    actionLabel: (action: string, title: string) => `${action}: ${title}`,
    flag: {
      question: 'Question',
      plan: 'Plan',
      go: 'Waiting',
      frames: 'Frames',
      review: (noun: string) => noun,
    },
    head: {
      question: 'A question for you',
      questionStep: (step: string) => step,
      yes: 'Waits for your yes',
      go: 'Meta’s limit is reached',
    },
    text: {
      question: 'The chat needs an answer before it can go on.',
      plan: 'Read the plan and say whether to make it.',
      go: 'Say in the chat whether it should go on later.',
      frames: 'Look at the key frames before the video is made.',
      review: (noun: string) => `${noun} to look at before it goes on.`,
    },
    action: {
      question: 'Answer',
      plan: 'See the plan',
      go: 'Open chat',
      frames: 'See frames',
      review: (noun: string) => `See ${noun.toLowerCase()}`,
    },
    caption: { answer: 'Needs an answer', yes: 'Needs your yes', go: 'Needs your go' },
  },

  filters: {
    search: 'Search',
    type: 'Type',
    product: 'Product',
    created: 'Created',
    status: 'Status',
    createdBy: 'By',
    all: 'All',
    none: 'None',
    allRejected: 'All, with declined',
    rejectedValue: 'Declined',
    more: (count: number) => `+${count}`,
    range: (from: string, to: string) => `${from} – ${to}`,
    since: (day: string) => `Since ${day}`,
    until: (day: string) => `Until ${day}`,
    hidden: 'Usually hidden',
    archived: 'Archived chats',
    archivedHint: 'Also what archived chats have made',
    everyone: 'Everyone',
    me: 'Me',
    people: (count: number) => plural(count, 'person').replace('persons', 'people'),
    createdByFailed: (reason: string) => `Your choice was not saved. ${reason}`,
    adsOnly: 'Ads only',
    adsOnlyTitle: 'Leaves out uploads and key frames',
    adsOnlyFailed: (reason: string) => `Your choice was not saved. ${reason}`,
  },
  tabs: { all: 'All', video: 'Videos', image: 'Pictures' },
  datePresets: {
    all: 'Any time',
    today: 'Today',
    week: 'Last 7 days',
    month: 'Last 30 days',
    quarter: 'Last 90 days',
    custom: 'Chosen days',
  },
  statuses: {
    review: 'To review',
    generating: 'Being made',
    ready: 'Ready',
    draft: 'Drafts',
    rejected: 'Declined and failed',
  },
  statusTitles: {
    review: 'Videos, pictures and key frames to review',
    generating: 'Work in progress, also what waits for your answer',
    ready: 'Finished videos and pictures',
    draft: 'Neither approved nor declined',
    rejected: 'What you have declined, and what could not be made',
  },

  pick: {
    start: 'Select',
  },
  selection: {
    label: 'Picked creatives',
    count: (count: number) => `${num(count)} picked`,
    hidden: (count: number) => `${num(count)} hidden by your filters`,
    hint: 'Press what you want to pick',
    download: 'Download',
    downloading: 'Packing…',
    clear: 'Clear',
  },
  downloadAll: 'Download all',
  upload: 'Upload to a campaign',

  more: (left: number | null) => (left ? `Show more, ${num(left)} left` : 'Show more'),
  filtered: 'Nothing matches these filters.',
  notFound: (search: string) => `Nothing here matches “${search}”.`,
  filteredStatus: 'No status is chosen, so nothing shows.',
  clearFilters: 'Clear filters',
  putAway: 'What you made is archived, declined or failed.',
  fittingPutAway: 'What matches is archived, declined or failed.',
  showPutAway: 'Show it',
  slow: {
    title: 'Your Library is taking longer than usual',
    message: 'Your files are safe. It is still loading.',
  },
  failed: {
    title: 'Couldn’t load the Library',
    message: (reason: string) => `Your files are safe. ${reason}`,
    moreTitle: 'The rest didn’t load',
    refreshTitle: 'The newest files are missing.',
    retry: 'Try again',
  },

  /** For example "No videos ready from this chat". */
  line(filter: string, count: number, scope: 'chat' | 'library') {
    const place = scope === 'chat' ? 'from this chat' : 'in your Library'
    const some = (noun: string) => `${count || 'No'} ${unitWord(noun, count)}`
    switch (filter) {
      case 'ready':
        return `${some('video')} ready ${place}`
      case 'review':
        return `${some('file')} waiting for review ${place}`
      case 'notMade':
        return `${some('video')} not made in this chat`
      case 'frames':
        return `${some('frame')} ${place}`
      case 'uploads':
        return `${some('upload')} and ${unitWord('reference', count)} ${place}`
      case 'declined':
        return `${some('declined file')} ${place}`
      case 'archived':
        return scope === 'chat'
          ? `${some('archived file')} from this chat`
          : `${some('file')} of archived chats in your Library`
      default:
        return `${some('file')} ${place}`
    }
  },
}
