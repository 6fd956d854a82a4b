import { plural } from '../lib/words.ts'

export const CAMPAIGNS_COPY = {
  title: 'Campaigns',
  account: {
    named: (id: string) => `Ad account ${id}`,
    hinted: (hint: string) => `Ad account …${hint}`,
  },
  adsManager: 'Ads Manager',
  newCampaign: 'New campaign',
  lastDays: (count: number) => `Last ${count} days and today`,
  updated: (days: string, time: string) => `${days} · updated ${time}`,
  tryAgain: 'Try again',

  tabs: {
    label: 'Views of your campaigns',
    groups: 'Groups',
    review: 'Suggestions',
    reviewTitle: 'Ads worth turning on or pausing',
    activity: 'Activity',
  },
  crumbs: {
    back: (name: string) => `Back to ${name}`,
    levels: ['Group', 'Campaign', 'Ad set'],
  },

  slow: {
    title: 'Meta is taking a while',
    message: 'Your campaigns show here as soon as it answers.',
  },
  failed: { title: 'Couldn’t load your campaigns', message: 'Your ads keep running.' },
  old: {
    title: 'Couldn’t read Meta just now.',
    message: (time: string) => `These figures are from ${time}.`,
  },
  groupsFailed: {
    title: 'Couldn’t read your groups.',
    message: 'All campaigns are listed together until then.',
  },
  expired: {
    title: 'Your Meta connection expired',
    message: 'Your ads keep running. Connect again to see and change them.',
    reconnect: 'Reconnect',
    inBrowser: 'Connect Meta again in your browser',
  },
  inBrowserNote: 'Come back here afterwards. Your campaigns show by themselves.',

  status: { active: 'Active', learning: 'Learning', paused: 'Paused' },
  on: 'On',
  off: 'Off',
  aDay: (money: string) => `${money} a day`,
  budgetOf: (name: string) => `Daily budget of ${name}`,
  since: (day: string) => `since ${day}`,
  none: '-',

  columns: {
    group: 'Group',
    campaign: 'Campaign',
    adSet: 'Ad set',
    ad: 'Ad',
    where: 'Where',
    ads: 'Ads',
    status: 'Status',
    budget: 'Budget',
    dailyBudget: 'Daily budget',
    spend: 'Spend',
    purchases: 'Purchases',
    roas: 'ROAS',
    roasHint: 'Sales that Meta counts for each unit of money spent',
    cost: 'Cost per purchase',
    costShort: 'Cost',
  },

  groups: {
    loose: 'All campaigns',
    others: 'Other campaigns',
    search: 'Find a group or campaign',
    details: (product: string, campaigns: number, ads: number) =>
      [product, `${plural(campaigns, 'campaign')}, ${plural(ads, 'ad')}`]
        .filter(Boolean)
        .join(' · '),
    total: (count: number) => (count === 1 ? '1 campaign' : `All ${count} campaigns`),
    empty: 'Your ad account has no campaigns yet.',
    noMatch: (search: string) => `Nothing here is called “${search}”.`,
    clearSearch: 'Clear search',
    open: (name: string) => `Open ${name}`,
  },
  group: { section: 'Campaigns', empty: 'No campaigns in this group yet.' },
  campaign: {
    addAdSet: 'New ad set',
    section: 'Ad sets',
    empty: 'This campaign has no ad sets yet.',
  },
  adSet: {
    section: 'Ads',
    empty: 'No ads in this ad set yet.',
    lines: (winner: string, leaker: string) =>
      `Sells well: under ${winner} a purchase. Too expensive: over ${leaker}.`,
    days: 'Days of the figures',
    since: (day: string) => `Since ${day}`,
    paused: (day: string) => `Paused ${day}`,
    neverOn: 'Not on yet',
    failed: 'Couldn’t load the figures for these days',
    good: 'Sells well',
    bad: 'Too expensive',
  },

  objectives: {
    sales: 'Sales',
    traffic: 'Visits',
    leads: 'Leads',
    awareness: 'Awareness',
    engagement: 'Engagement',
    app_promotion: 'App installs',
  },
  platforms: {
    facebook: 'Facebook',
    instagram: 'Instagram',
    both: 'Facebook and Instagram',
    automatic: 'Where Meta thinks best',
  },
  audience: {
    ages: (min: string, max: string) => `${min} to ${max}`,
    from: (min: string) => `${min} and older`,
    upTo: (max: string) => `up to ${max}`,
    countries: (count: number) => `${count} countries`,
    automatic: 'Advantage+ audience',
    everyone: 'Everyone',
  },

  /** Shown above the ads on the publish list. */
  publishHint: {
    written: {
      live: (name: string) => `Link from live ad “${name}” · words suggested from each video`,
      link: (link: string) => `Words suggested from each video · ${link}`,
      words: 'Words suggested from each video',
    },
    copied: {
      live: (name: string) => `Words and link from live ad “${name}”`,
      link: (link: string) => `Words for the product · ${link}`,
      words: 'Words for the product',
    },
  },
  review: {
    toDecide: 'To decide',
    toTurnOn: 'To turn on',
    toPause: 'To pause',
    leakSpend: 'Spent by ads to pause',
    turnOn: 'Worth turning on',
    pause: 'Worth pausing',
    under: (line: string) => `Under ${line} a purchase while it ran`,
    over: (line: string) => `Over ${line} a purchase`,
    noLine: 'Too few purchases yet to judge',
    turnOnEmpty: 'No paused ad is under the winner line right now.',
    turnOnReading: 'Looking at how your paused ads sold in the months before',
    pauseEmpty: 'No active ad is over the leaker line right now.',
    perPurchase: 'per purchase',
    purchases: (count: number) => (count === 1 ? 'purchase' : 'purchases'),
    spent: 'spent',
    lately: 'Lately',
    all: 'All activity',
  },
  activity: {
    section: 'What happened',
    meta: (count: number) => `${count} switched by you since the application opened`,
    empty: 'Nothing has happened yet.',
    youTurnedOn: 'You turned on',
    turnedOn: 'Turned on',
    youPaused: 'You paused',
    paused: 'Paused',
    published: 'Published',
    publishedPaused: 'Published paused ·',
  },

  /** The waiting message while the operator connects Meta in the browser. */
  connectInBrowser: 'Connect Meta in your browser',
} as const
