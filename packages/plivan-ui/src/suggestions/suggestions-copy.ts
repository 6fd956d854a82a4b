import { BRIEF_LABELS } from '@plivan/contract/brief-labels.ts'
import { num } from '../lib/figures.ts'
import { plural } from '../lib/words.ts'

/** The texts about changes that are made, put off or undone. */
export const SUGGESTIONS_COPY = {
  receipt: {
    budget: (lower: boolean, name: string) =>
      `${lower ? 'Lower' : 'Raise'} the daily budget of ${name}`,
    part: (title: string, made: number, all: number) => `${title} · ${made} of ${all}`,
    dailyBudget: 'Daily budget',
    aDay: (money: string) => `${money} a day`,
    spendAWeek: 'Spend a week',
    about: (money: string) => `≈ ${money}`,
    live: 'Live',
    paused: 'Paused',
    oneAd: '1 ad',
    twoAds: (copy: string) => `2 ads · “${copy}”`,
    withinTheHour: 'Meta applies it within the hour',
    withinMinutes: 'Meta applies it within minutes',
    afterReview: 'Meta reviews the new ad, then it runs',
  },
  wont: {
    budget: (lowered: boolean) => [
      'No change to the creatives or who sees them',
      `You can ${lowered ? 'raise' : 'lower'} it again at any time`,
    ],
    copy: [
      'No change to any budget or to the original ad',
      'Pause the copy in Ads Manager if it disappoints',
    ],
    status: ['No change to any budget', 'You can switch it again from Campaigns'],
  },

  draft: {
    title: (count: number, product: string) => `Draft ${count} new videos for ${product}`,
    product: 'Product',
    videos: 'Videos',
    shape: (count: number) => `${count} · 9:16`,
    task: 'Task',
    taskLine: (number: number | undefined, page: string) =>
      number === undefined ? `A task in ${page}` : `#${number} in ${page}`,
    applies: 'Nothing is posted without a yes',
    get: (count: number, page: string) => `A task in ${page} with ${count} videos to approve`,
    cta: 'Draft it',
    does: (count: number, product: string, page: string) => [
      `Opens a task in ${page} for ${count} new videos of ${product}`,
      'The website plans the videos from the product’s pack',
      'The plan runs on your yes · by itself on Autopilot',
    ],
    wont: [
      'Nothing posts and no ad money is spent',
      'The videos wait in your Library until you use them',
    ],
    done: (number: number | undefined) =>
      number === undefined ? 'Drafted' : `Drafted as task #${number}`,
    open: 'Open the task',
    failed: 'The videos could not be made.',
    undone: (credits: number) =>
      `Taken back · ${plural(credits, 'credit')} for what was begun ${credits === 1 ? 'stays' : 'stay'} spent`,
    again: (reason: string) => `The first try made nothing: ${reason}`,
    bestReturn: (ad: string, back: string, product: string, days: number) =>
      `“${ad}” has the best return in the account (${back}) and the Library has no render of ${product} newer than ${days} days.`,
    sells: (ad: string, back: string, product: string, days: number) =>
      `“${ad}” returns ${back} and the Library has no render of ${product} newer than ${days} days.`,
    noCreative: (product: string) => `${product} has no ad creative in the Library yet.`,
    ticketTitle: (count: number, product: string) => `${count} new video ads for ${product}`,
    make: (count: number) => `${count} videos`,
    picked: (why: string, count: number) =>
      `${BRIEF_LABELS.picked}: ${why} Make ${count} fresh ad videos of the product.`,
    started: (number: number, count: number, product: string) =>
      `Task #${number} on the board · ${count} videos of ${product}`,
    notFiled: (number: number, archived: boolean, reason: string) => {
      const because = reason && ` (${reason})`
      return archived
        ? `No draft was made: task #${number} could not be filed${because} and was archived again.`
        : `Task #${number} was opened and could not be filed${because}; archive it from the board, it is not counted as today's draft.`
    },
  },

  flow: {
    title: (flow: string) => `Turn on ${flow}`,
    flow: 'Flow',
    off: 'Off',
    live: 'Live',
    firstMessage: 'First message',
    who: 'Who',
    why: (count: number, event: string, days: number) =>
      `${num(count)} people did ${event} in the last ${days} days, and the flow is still off.`,
    expected: 'Expected',
    discount: 'It gives a discount code: outside the limit you set',
    applies: (when: string) => `First sends ${when} · stops for anyone who buys`,
    cta: 'Turn it on',
    does: (flow: string, count: number, event: string, when: string) => [
      `Turns on ${flow} for the ${num(count)} people who did ${event}`,
      `The first message goes out ${when}`,
    ],
    wont: ['No ad money: email and SMS are included', 'You can turn it off at any time'],
    done: (when: string) => `Live · first sends ${when}`,
    open: 'Open the flow',
    notFiled: (flow: string, off: boolean, reason: string) => {
      const because = reason && ` (${reason})`
      return off
        ? `${flow} was not turned on: the pick could not be filed${because} and the flow is off again.`
        : `${flow} is live and the pick could not be filed${because}; turn it off on its page if you do not want it, it is not in the log.`
    },
  },

  own: {
    sub: (due: string) => `Added by you · ${due.toLowerCase()}`,
    due: 'This week',
    cta: 'Tick off',
    ticked: 'Ticked off',
    tickedAt: (time: string) => `Ticked off at ${time}`,
  },

  log: {
    justNow: 'Just now',
    autopilot: 'Autopilot',
    withinLimit: 'Within your limit',
    approved: 'You approved it',
    summary: (today: number, undone: number) =>
      [`${today} today`, undone > 0 && `${undone} undone`].filter(Boolean).join(', '),
  },

  run: {
    alreadyRunning: 'This is being changed just now.',
    notRecorded: (reason: string) =>
      `Nothing was changed, because it could not be noted. ${reason}`,
    partly: (names: readonly string[], all: number, reason: string) =>
      `Changed ${names.join(', ')}: ${names.length} of ${all}. ${reason}`,
    notRead: 'The latest notes could not be read, so nothing was changed.',
    notMade: 'The change was not made.',
    notYet: 'Meta has not made the change yet. Look again in a few minutes.',
    notAlone: (title: string, reason: string) =>
      `This could not happen by itself: ${title}. ${reason}`,
    doneBefore: 'Somebody has done this already.',
    plan: (verb: string) => `The plan: ${verb}. Nothing changes until you press it.`,
    how: 'How it was judged',
    changedSince: 'Somebody has changed this since, so Meta keeps it as it is.',
    notInAccount: 'This is not in the ad account that is connected now, so nothing was taken back.',
    tooOld: 'This was too long ago to be taken back here. Change it in Campaigns.',
  },
  waits: (done: readonly string[], all: number) =>
    done.length === 0
      ? 'Not changed yet'
      : `${done.join(', ')} · done. ${all - done.length} of ${all} left`,
  finish: (left: number) => (left === 1 ? 'Do the last one' : `Do the other ${left}`),

  chat: {
    what: (title: string) => `“${title}”`,
    waits: 'Nothing changes at Meta until you press it.',
    changing: 'Changing',
    done: 'Done · Meta applies it within minutes',
    actions: {
      pause: 'Pause it',
      resume: 'Turn it on',
      budget: 'Change the budget',
      duplicate: 'Copy it',
      publish: 'Publish it',
    },
  },

  levels: {
    title: 'What may happen without you',
    sub: (videos: number, credits: string) =>
      `Everything done by itself is listed on your home page, with an undo. “Act with limits” pauses ads that lose money, and the weakest where an ad set runs too many, whatever their budget. Autopilot orders up to ${videos} videos a day for ${credits} credits; videos that have begun may still cost credits after an undo.`,
    cancel: 'Cancel',
    save: 'Save',
  },

  toasts: {
    dismissed: 'Suggestion dismissed',
    backTomorrow: 'It comes back tomorrow',
    noted: 'Noted',
    undone: 'Taken back',
  },
}
