/** Every text about credits. Figures come grouped, as text. */
export const CREDITS_COPY = {
  /** The door in the top bar. */
  button: (balance: string) => `Credits: ${balance}`,
  processing: 'Your payment is on its way. The credits show up as soon as it is through.',
  added: (balance: string) => `Your credits are in. You have ${balance} now.`,
  addedPlain: 'Your credits are in.',
  cancelled: 'The checkout was cancelled. Your credits are as they were.',
  shortToast: 'Not enough credits for this',
  priceLine: (image: string, video: string) => `An image is ${image} credits, a video ${video}`,
  unit: 'credits',
  cost: (credits: string) => `${credits} credits`,
  leftAfter: (credits: string) => `${credits} left after`,
  short: (credits: string) => `${credits} short`,

  plan: {
    line: (name: string, monthly: string, when: string | null) =>
      `${name} · ${monthly} credits a month${when ? `, again on ${when}` : ''}`,
    noMonthly: (name: string) => `${name} · no monthly credits`,
    planResets: (monthly: string, day: string) => `Back to ${monthly} on ${day}`,
    planResetsSomeday: (monthly: string) => `Back to ${monthly} each month`,
  },
  makes: (videos: string, images: string) => `Makes about ${videos} or ${images}`,
  makesImages: (images: string) => `Makes about ${images}`,
  makesNothing: 'Not enough for an image',

  panel: {
    left: 'Credits left',
    noPlan: 'We cannot tell your balance right now',
    history: 'History',
    plans: 'Plans',
    buy: 'Buy credits',
  },
  rows: {
    planMonth: (name: string) => `${name}, this month`,
    ofMonthly: (monthly: string) => `of ${monthly}`,
    planNoMonthlyRow: (name: string) => name,
    noPlanNote: 'This plan brings no monthly credits',
    bought: 'Credits you bought',
    boughtNote: 'They never expire',
  },
  costs: {
    title: 'What things cost',
    video: (seconds: number) => `Video, ${seconds} seconds`,
    videoOther: (seconds: number, credits: string) => `${seconds} seconds: ${credits}`,
    videoRate: (rate: string) => `${rate} a second`,
    image: 'Image',
    version: 'New version',
    versionNote: 'Of an image or a video',
    versionEither: (image: string, video: string) => `${image} or ${video}`,
    free: 'Chats, scripts and edits of text',
    freeWord: 'Free',
  },
  history: {
    title: 'Credit history',
    line: (balance: string, one: boolean, plan: string | null, back: string | null) =>
      [`${balance} ${one ? 'credit' : 'credits'} left`, plan, back].filter(Boolean).join(' · '),
    backTo: (monthly: string, day: string) => `back to ${monthly} on ${day}`,
    noPlan: 'We cannot tell your balance right now',
    empty: 'Nothing here yet',
    buy: 'Buy credits',
    tabs: { all: 'All', spent: 'Spent', added: 'Added' },
  },
  buy: {
    title: 'Buy credits',
    body: 'They never expire and stay yours on any plan.',
    amount: 'How many credits',
    need: (credits: string, one: boolean) =>
      `You need ${credits} ${one ? 'credit' : 'credits'} for this.`,
    after: (balance: string) => `You will have ${balance}`,
    card: (brand: string, last4: string) => `${brand} ending in ${last4}`,
    noCard: 'You choose how to pay in your browser',
    pay: (price: string) => `Pay ${price}`,
    opening: 'Opening…',
    loading: 'Reading the prices…',
    unavailable: 'Credits cannot be bought right now.',
    retry: 'Try again',
    opened: 'Pay in your browser. Your credits show up here by themselves.',
    failed: 'The payment page did not open',
  },
  low: {
    title: 'Credits are running low',
    titleOut: 'Not enough credits for an ad',
    out: 'Buy some to make your next one.',
    left: (balance: string, one: boolean) => `${balance} ${one ? 'credit' : 'credits'} left.`,
    oneMore: ' Enough for one more video.',
    noVideo: (images: string, one: boolean) =>
      ` Enough for ${images} ${one ? 'image' : 'images'}, not for a video.`,
    comeBack: (plan: string, day: string) => `${plan} brings new ones on ${day}.`,
    upgrade: 'Upgrade',
    upgradeSale: (discount: string) => `Upgrade · ${discount}`,
    buy: 'Buy credits',
    close: 'Not now',
    bar: 'Credits left this month',
    plansWhy: (balance: string, one: boolean) =>
      `You have ${balance} ${one ? 'credit' : 'credits'} left. A larger plan brings more each month.`,
    strip: {
      used: (share: number, balance: string) =>
        `${share}% of this month’s credits are used, ${balance} left.`,
      topUp: 'Top up',
      close: 'Not now',
    },
  },
}
