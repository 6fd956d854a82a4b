type Cycle = 'monthly' | 'yearly'

interface FineVideo {
  seconds: number
  credits: string
}

/** All texts about plans. Numbers are passed in as formatted text, some with a currency sign. */
export const PLANS_COPY = {
  title: 'Choose your plan',
  changeAnyTime: 'Change or cancel any time.',
  billing: 'Billing',
  monthly: 'Monthly',
  yearly: 'Yearly',
  saveUpTo: (amount: string) => `Save up to $${amount} a year`,
  saveYearly: (amount: string) => `Save $${amount} a year`,
  saveOnYearly: (amount: string) => `Save $${amount} a year on Yearly`,
  perMonth: '/month',
  freeForever: 'Free forever · no card needed',
  billedYearly: (total: string) => `Billed yearly · $${total}`,
  billedMonthly: 'Billed monthly',
  credits: (n: string) => `${n} credits`,
  aMonth: ' a month',
  makes: (videos: string, images: string, oneVideo: boolean) =>
    `About ${videos} ${oneVideo ? 'video' : 'videos'} or ${images} images`,
  recommended: 'Recommended',
  yourPlan: 'Your plan',
  moveUp: (name: string) => `Move up to ${name}`,
  switchTo: (name: string) => `Switch to ${name}`,
  keep: (name: string) => `Keep ${name}`,
  begins: (when: string | null) => (when ? `Begins ${when}` : 'Begins at renewal'),
  awaited: 'Waiting for payment',
  byTheMonth: (name: string) => `${name} by the month`,
  before: (dollars: string) => `Before the sale: $${dollars}`,
  fine: (videos: readonly FineVideo[], image: string, cycle: Cycle, rate: string | null) =>
    `${pricesClause(videos, image)}. Need more? Buy credits any time${rate ? `, ${rate}` : ''}. Credits you buy never expire and stay yours on any plan. Paid plans start today and renew each ${cycle === 'yearly' ? 'year' : 'month'} until you cancel.`,
  rate: (price: string, credits: string) => `${price} for ${credits}`,

  sale: {
    banner: (name: string, tag: string) => `${name}: ${tag}`,
    discount: (tag: string) => tag,
    button: (name: string, tag: string, line: string) => `${name}: ${tag}. ${line}`,
  },
  dialog: {
    close: 'Close',
    onPlan: (name: string, credits: string) => `You’re on ${name} · ${credits} credits a month`,
    stays: (name: string) => `You stay on ${name}`,
    scheduled: (current: string, next: string, when: string | null) =>
      `${current} ${when ? `until ${when}` : 'for now'}, then ${next}`,
    failed: 'The plan could not be changed',
    loading: 'Reading the plans…',
    readFailed: 'Couldn’t load the plans',
    retry: 'Try again',
    hidden: 'Only people with the billing permission can change the plan.',
    byHand: 'Your company’s plan was arranged with us. Write to us to change it.',
    supportPage: 'Plans',
  },
  look: {
    bar: {
      looking: 'You are looking around.',
      pick: 'Pick a plan to make your first ad.',
      pickAgain: 'Pick a plan to make more ads.',
      sale: (name: string, line: string) => `${name}: ${line}.`,
      seePlans: 'See plans',
      failed: 'Your payment did not go through.',
      failedLine: 'Update your card to go on making ads.',
      pay: 'Update card',
    },
    subtitle: 'Pick a plan to make your first ad. Change or cancel any time.',
    subtitleAgain: 'Pick a plan to make more ads. Change or cancel any time.',
    lookAroundFirst: 'Look around first',
    startWith: (name: string) => `Start with ${name}`,
    done: {
      title: (name: string) => `You’re on ${name}`,
      body: (credits: string) => `${credits} credits are in. Everything is open now.`,
      bodyPlain: 'Everything is open now.',
      first: 'Make my first ad',
      next: 'Make an ad',
    },
    failed: 'The plan could not be started',
  },
  checkoutDone: (name: string, credits: string) => `You’re on ${name} · ${credits} credits a month`,
  checkoutDonePlain: (name: string) => `You’re on ${name}`,
  checkoutCancelled: 'The checkout was cancelled. Your plan is as it was.',
  card: {
    billedYearly: (total: string) => `Billed yearly · ${total}`,
    billedMonthly: 'Billed monthly',
    movesTo: (name: string, when: string | null) =>
      when ? `Moves to ${name} on ${when}` : `Moves to ${name} at renewal`,
    price: (price: string) => `${price} a month`,
    credits: (credits: string) => `${credits} credits a month`,
  },

  /** The plan as a step of its own, before the application opens. */
  step: {
    title: 'Choose your plan',
    body: 'Everything opens as soon as it is paid. Change or cancel any time.',
    ended: 'Your plan has ended. Pick one to continue where you left off.',
    none: 'You have no plan right now. Pick one to go on.',
    loading: 'Reading the plans…',
    failed: 'Couldn’t load the plans',
    retry: 'Try again',
  },
  browser: {
    pay: (name: string) => `Pay for ${name} in your browser`,
    payNote: 'This window goes on by itself. Changed your mind? Pick another plan.',
  },
  paymentFailed: {
    title: 'Your payment did not go through',
    body: 'Update your card to go on. Your ads and chats are safe.',
    stillDue: 'The payment is still due. It can take a minute after you pay.',
    checkAgain: 'Check again',
    update: { button: 'Update your card', inBrowser: 'Update your card in your browser' },
    add: { button: 'Add a card', inBrowser: 'Add a card in your browser' },
    inBrowserNote: 'This window goes on by itself once the payment is through.',
  },
}

function pricesClause([first, ...others]: readonly FineVideo[], image: string) {
  if (!first) return `An image is ${image} credits`
  const more = others.map(({ seconds, credits }) => `, a ${seconds}-second video ${credits}`)
  return `A ${first.seconds}-second video is ${first.credits} credits${more.join('')}, an image ${image}`
}
