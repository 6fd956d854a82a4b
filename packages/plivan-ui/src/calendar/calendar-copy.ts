import { plural } from '../lib/words.ts'

export const CALENDAR_COPY = {
  title: 'Calendar',
  sub: 'Everything that goes out, and what is coming up. One-off emails and posts live here; the flows in Retargeting run by themselves.',
  subAdsOnly:
    'The campaigns running on Meta, day by day; the flows in Retargeting run by themselves.',
  subAdsPlatform: 'The campaigns running on Meta, day by day.',
  view: { label: 'View', month: 'Month', list: 'List' },
  newPost: 'New post',
  newSend: 'New send',
  planWords: (occasion: string) => `Make a video for ${occasion}`,
  unread: {
    title: 'Couldn’t read the campaigns',
    text: 'What the calendar shows may be old.',
    retry: 'Try again',
  },
  expired: {
    title: 'Your Meta connection expired.',
    text: 'Your ads keep running. Connect again to see them here.',
    connect: 'Reconnect',
  },
  noMeta: {
    title: 'Meta is not connected.',
    text: 'Once it is, your campaigns show here day by day.',
    connect: 'Connect Meta',
  },
  tentpoles: {
    plan: 'Plan creatives',
    send: 'Schedule a send',
    empty:
      'Nothing to plan back from yet. The dates the year turns on land here with what has to be ready by when.',
    planned: 'Send planned',
    when: (day: string, days: number) => `${day} · in ${days} days`,
  },
  month: {
    previous: 'Previous month',
    next: 'Next month',
    today: 'Today',
    weekdays: ['Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat', 'Sun'],
    legend: {
      send: 'Email · SMS',
      post: 'Post',
      campaign: 'Ads running',
      deadline: 'Deadline',
      holiday: 'Holiday',
    },
    newSendOn: (day: string) => `New send · ${day}`,
    campaignUntil: (name: string, day: string) => `${name} · Meta ads · until ${day}`,
    campaignRunning: (name: string) => `${name} · Meta ads · running`,
  },
  list: {
    title: 'Coming up',
    empty: 'Nothing coming up',
    emptyDescription: 'A campaign that runs shows on the month.',
    emptyDescriptionWithSends: 'New send or New post puts something here',
    meta: (items: number) => (items ? `${plural(items, 'date')} ahead` : ''),
  },
  sends: {
    title: 'Sends',
    empty: 'No sends yet · New send starts one',
    meta: (scheduled: number, drafts: number, sent: number) =>
      `${scheduled} scheduled · ${drafts} drafts · ${sent} sent`,
  },
  times: {
    title: 'Best times to send',
    meta: 'Opens · your last 12 sends',
    empty: 'Best times show once your sends have been opened',
    best: 'best',
    opened: (percent: number) => `${percent}% opened`,
  },
  detail: {
    close: 'Close',
    testSent: (email?: string) => (email ? `Test sent to ${email}` : 'Test sent'),
    rows: { when: 'When', what: 'What', to: 'To', where: 'Where', result: 'Result' },
    kinds: { send: 'Email', sms: 'SMS', post: 'Post', deadline: 'Deadline', holiday: 'Holiday' },
    actions: {
      delete: 'Delete',
      'send-test': 'Send test',
      move: 'Move to Tue 6 pm',
      sendNow: 'Send now',
      schedule: 'Schedule',
      postNow: 'Post now',
      startNow: 'Start it now',
      data: 'See in Data',
    },
  },
  statuses: {
    scheduled: 'Scheduled',
    sent: 'Sent',
    posted: 'Posted',
    draft: 'Draft',
    planned: 'Planned',
  },

  justNow: 'Just now',
  bestSlot: (time: string) => `${time} · your best slot`,
  people: (n: number) => `${n} people`,
  captionApproved: (channels: string) => `${channels} · caption approved`,
  sendingNow: 'Sending now · opens show tomorrow',
  postingNow: 'Posting now',
  toasts: {
    sent: 'Sent · it is on the Calendar',
    sendScheduled: (day: string) => `Scheduled for ${day} · on the Calendar`,
    posted: 'Posted · it is on the Calendar',
    postScheduled: 'Scheduled · on the Calendar',
    moved: (when: string) => `Moved to ${when}`,
    deleted: 'Deleted',
    scheduled: (when: string) => `Scheduled for ${when}`,
    sendingTo: (people: string) => `Sending to ${people}`,
  },
  cannotSend: 'Nothing was sent: the calendar cannot send yet. Choose a day for it instead.',
} as const

/** Texts of the cards around the month. */
export const calendarCopy = {
  tentpolesTitle: 'Worth planning for',
  tentpolesMeta: 'What must be ready by when',
  bestTimeNote: 'Your readers open in the evening. A send at the best time waits for them there.',
} as const
