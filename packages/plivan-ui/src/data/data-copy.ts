import { plural } from '../lib/words.ts'

/** The words for a range inside a sentence. */
const RANGES = {
  today: 'today',
  yesterday: 'yesterday',
  7: 'last 7 days',
  14: 'last 14 days',
  30: 'last 30 days',
}

export const DATA_COPY = {
  title: 'Data',
  ranges: RANGES,
  updated: (time: string) => `updated ${time}`,
  range: { name: 'Range', hint: 'The period every number on this page covers' },
  exportPdf: 'Export PDF',
  tryAgain: 'Try again',

  measures: {
    sales: { label: 'Sales', hint: 'What the purchases from your ads were worth', pulse: 'Sales' },
    spend: { label: 'Spend', hint: 'What your ads cost', pulse: 'Spend' },
    roas: {
      label: 'ROAS',
      hint: 'Return on ad spend: sales for each unit of money spent',
      pulse: 'ROAS',
    },
    purchases: {
      label: 'Purchases',
      hint: 'Purchases that Meta counts for your ads',
      pulse: 'Purchases',
    },
    cpa: {
      label: 'Cost per purchase',
      hint: 'Spend for each purchase',
      pulse: 'Cost per purchase',
    },
    cpm: { label: 'CPM', hint: 'What a thousand views cost', pulse: 'Cost of a thousand views' },
    ctr: {
      label: 'CTR',
      hint: 'Click rate: clicks for each hundred views',
      pulse: 'Click rate',
    },
  },
  same: 'Same',
  /** Spending more is neither better nor worse in itself. */
  moreSpent: 'more',
  lessSpent: 'less',

  states: {
    checking: 'Checking the Meta connection…',
    checkFailed: 'Couldn’t check the Meta connection',
    checkFallback: 'The connection status did not load.',
    loading: 'Loading the ad numbers…',
    failed: 'Couldn’t load the ad numbers',
    failedFallback: 'The numbers did not load.',
    slow: {
      title: 'Still waiting for Meta',
      message: 'Long periods take a while. Your board stays below.',
    },
  },
  refused: {
    title: 'Meta no longer accepts the connection',
    text: 'Connect again to see your numbers. Your ads keep running.',
    connect: 'Connect again',
  },

  filters: {
    campaign: { name: 'Campaign', hint: 'Which campaigns the numbers cover' },
    allCampaigns: 'All campaigns',
    compare: {
      name: 'Against',
      hint: 'What the change is measured against',
      options: { pop: 'Period before', wow: 'Week before' },
    },
    attribution: {
      name: 'Counted',
      hint: 'Attribution window',
      options: {
        '7d': '7 days after a click',
        '1d': '1 day after a click',
        view: '1 day after a view',
      },
    },
    account: { name: 'Account', hint: 'Which ad accounts the numbers cover' },
    allAccounts: (count: number) => `All accounts (${count})`,
    unnamedAccount: (end: string) => `Ad account …${end}`,
    storedAccount: (name: string) => `${name} · stored`,
    breakdown: {
      name: 'By',
      hint: 'Break the numbers down',
      options: { day: 'Day', age: 'Age and gender', country: 'Country' },
    },
  },

  /** What a key metric is compared with. `adsVsLabel` picks one. */
  against: {
    today: { pop: 'vs yesterday, same hour', wow: 'vs last week, same hour' },
    yesterday: { pop: 'vs the day before', wow: 'vs the same day last week' },
    days: { pop: 'vs the period before', wow: 'vs the week before' },
  },

  keyMetrics: 'Key metrics',
  ordersMissing:
    'Purchase conversions unavailable: connect your shop to compare them with its own orders.',
  performance: 'Performance',
  chart: {
    perHour: 'per hour',
    today: 'Today',
    yesterday: 'Yesterday',
    lastWeek: 'Last week',
    periodBefore: 'The period before',
    name: (measure: string, now: string, before: string) =>
      `${measure}, ${now.toLowerCase()} against ${before.toLowerCase()}`,
  },

  sources: {
    title: 'Where sales came from',
    notConnected: 'Not connected',
    recorded: 'Recorded, not sent',
    orders: (count: number) => plural(count, 'order'),
    ofMeta: 'Meta ads',
    ofMetaAndFlows: 'Meta ads and flows',
    rest: 'other channels not connected',
  },

  campaigns: {
    title: 'Campaign breakdown',
    count: (count: number) => `${plural(count, 'campaign')} · click one for its ad sets`,
    open: 'Open in Campaigns',
    openAdSet: 'Open the ad set',
    campaign: 'Campaign',
    columns: {
      spend: { label: 'Spend', hint: 'What it cost' },
      purchases: { label: 'Purchases', hint: 'As Meta counts them' },
      roas: { label: 'ROAS', hint: 'Meta’s sales for each unit of money spent' },
      cpa: { label: 'CPA', hint: 'What a purchase cost, as Meta counts them' },
      realRoas: { label: 'Real ROAS', hint: 'Your shop’s own sales for each unit of money spent' },
      realCpa: { label: 'Real CPA', hint: 'What an order in your shop cost' },
      cpm: { label: 'CPM', hint: 'What a thousand views cost' },
      ctr: { label: 'CTR', hint: 'Clicks for each hundred views' },
    },
    status: { active: 'Active', learning: 'Learning', paused: 'Paused' },
    none: 'No campaign ran in this period.',
    /** Shown in the columns of the shop's own orders when these are not known. */
    unknown: '-',
  },

  pulse: {
    title: 'Pulse: what changed & why',
    counts: (critical: number, watch: number) => `${critical} critical · ${watch} to watch`,
    across: (campaigns: number) => `Across ${plural(campaigns, 'campaign')}`,
    more: (count: number) => `Show ${count} more`,
    less: 'Show less',
    first: '↑ new',
    none: 'Nothing changed by 10% or more.',
  },

  breakdown: {
    title: 'Breakdown',
    heads: { day: 'Day', age: 'Age · gender', country: 'Country' },
    lastDays: (count: number) => `the last ${count} days`,
    other: 'Other',
    genders: { female: 'Women', male: 'Men' },
    unknownGender: 'Gender unknown',
    columns: ['Share', 'Spend', 'Purchases', 'ROAS', 'CPA', 'CPM', 'CTR', 'Carts'],
    none: 'Nothing was spent in this period.',
  },

  board: {
    title: 'Your board',
    add: 'Add to board',
    addHint: 'Add this to your board',
    addTitle: 'Add to board',
    addSub: 'Charts on your board stay up to date.',
    cancel: 'Cancel',
    confirm: 'Add',
    allAdded: 'Every chart is on your board already.',
    empty: 'Your board is empty. Add the charts that you look at every day.',
    remove: 'Remove from board',
    removeNamed: (title: string) => `Remove from board: ${title}`,
    /** Boards store charts by these titles, so changing a title removes its chart from the boards. */
    widgets: {
      keyMetrics: 'Key metrics',
      performance: 'Performance',
      sources: 'Where sales came from',
      campaigns: 'Campaign breakdown',
      pulse: 'What changed & why',
      breakdown: 'Breakdown',
      creatives: 'Best creatives',
      reach: 'Reach by campaign',
      flows: 'Follow-up flows',
    },
    about: {
      keyMetrics: 'The seven figures at the top',
      performance: 'One figure over time',
      sources: 'Every channel and what it sold',
      campaigns: 'Campaigns with their ad sets',
      pulse: 'The three strongest changes',
      breakdown: 'By day, age or country',
      creatives: 'Your Library’s ads by purchases',
      reach: 'How many people each one reached',
      flows: 'What your flows brought back',
    },
    fromAsk: 'From Ask AI',
    fromAskOn: (day: string) => `From Ask AI · ${day}`,
    noAnswer: 'The answer was not saved. Ask again to see it.',
    noCreatives: 'No ad from your Library ran in this period.',
    noCampaigns: 'No campaign ran in this period.',
    noFlows: 'No flow is live yet',
    notConnected: 'Not connected yet',
    connectMeta: 'Connect Meta to see this',
    numbersFailed: 'The numbers did not load',
    notSaved: 'The board was not saved',
    toasts: {
      added: (title: string) => `“${title}” is on your board`,
      addedMany: (count: number) => `${plural(count, 'chart')} added to your board`,
      pick: 'Pick a chart first',
      removed: 'Removed from your board',
      saved: 'Saved to your board',
      good: 'Thanks, noted as a good answer',
      bad: 'Thanks, noted as not helpful',
    },
  },

  ask: {
    field: 'Ask AI about your data',
    placeholder: 'Ask about these numbers',
    followUpPlaceholder: 'Ask more about this answer',
    ask: 'Ask',
    suggested: 'Suggested questions',
    askedLast: 'Asked last',
    thinking: 'Thinking',
    thinkingLine: 'reading your ad numbers',
    save: 'Save to board',
    followUp: 'Ask more',
    good: 'Good answer',
    bad: 'Not helpful',
    close: 'Close',
    failed: (reason: string) => `This question was not answered. ${reason}`,
  },
  answerCharts: {
    campaigns: 'Purchases by campaign',
    spend: (range: string) => `Spend · ${range}`,
    purchases: (range: string) => `Purchases · ${range}`,
    roas: (range: string) => `ROAS · ${range}`,
    fallback: 'By the numbers',
    boughtFor: (purchases: number, roas: string) =>
      `${plural(purchases, 'purchase')} · ${roas} return`,
    worth: (sales: string) => `${sales} in purchase value`,
  },

  summary: {
    action: 'AI summary',
    hint: 'Generate an AI summary of the ad numbers',
    title: (range: string) => `The ${range} in short`,
    day: { today: 'Today in short', yesterday: 'Yesterday in short' },
    reading: 'Reading your ad numbers…',
    nothing: 'There is nothing to report for this period yet.',
    failed: (reason: string) => `The summary could not be written. ${reason}`,
    open: 'Open Campaigns',
  },

  home: {
    ranges: { today: 'Today', yesterday: 'Yesterday', 7: '7 days', 30: '30 days', 90: '90 days' },
    windows: {
      today: 'Today',
      yesterday: 'Yesterday',
      days: (count: number) => `Last ${count} days`,
    },
    measures: {
      sales: { label: 'Sales', sub: 'From your Meta ads' },
      orders: { label: 'Purchases', sub: 'From your Meta ads' },
      spend: { label: 'Spend', sub: 'Meta' },
      roas: { label: 'ROAS', sub: 'Sales for each unit of money spent' },
      cpo: { label: 'Cost per purchase', sub: 'Spend for each purchase' },
    },
    spentOn: (campaigns: string) => `Meta · ${campaigns}`,
    /** Shown instead of a percentage when a figure has risen from 0. */
    fromNothing: 'new',
    overTime: (measure: string) => `${measure} over time`,
    todaySoFar: 'Today so far',
    endOfDay: 'End of day',
    byHour: (hour: string) => `By ${hour}`,
    vsToday: (weekday: string) => `so far today · vs last ${weekday} at this hour`,
    vsYesterday: (day: string, weekday: string) => `${day} · vs last ${weekday}`,
    vsDays: (days: string, before: string) => `${days} · vs same days last week · ${before}`,
    vsShort: {
      today: (weekday: string) => `vs last ${weekday} at this hour`,
      yesterday: (weekday: string) => `vs last ${weekday}`,
      days: 'vs a week earlier',
    },
    sharedByMeta: 'From Meta ads · other channels not connected',
    sharedByMetaAndFlows: 'From Meta ads and flows · other channels not connected',
    noPurchases: 'no purchases yet',
    perOrder: (cost: string) => `${cost} per order`,
    formats: { video: 'video', image: 'picture', other: 'ad' },
    funnel: {
      reached: { label: 'Reached', note: 'Ads · people who saw one' },
      clicked: { label: 'Clicked through', note: 'Link clicks' },
      added: { label: 'Added to cart', note: '' },
      bought: { label: 'Bought', note: 'Purchases that Meta counts for your ads' },
    },
    greetings: { morning: 'Good morning', afternoon: 'Good afternoon', evening: 'Good evening' },
    overviewFailed: 'Your Meta sales did not load.',
  },

  attention: {
    spendCap: {
      title: 'Meta ad account',
      used: (share: number, cap: string) => `${share}% of the spend cap used · ads stop at ${cap}`,
      link: 'Raise cap',
    },
    suggestions: {
      title: (count: number) => `Creative suggestions: ${count} to act on`,
      link: 'See suggestions',
    },
    wornOut: {
      line: (drop: number, window: string, frequency: number) =>
        `Click rate down ${drop}% in ${window} · people have seen it about ${frequency} times`,
      window: 'the last 7 days',
      link: 'Open the ad set',
    },
    salesDrop: {
      today: 'Today so far',
      line: (share: number, before: string, now: string, day: string) =>
        `Sales fell ${share}% · ${before} → ${now} vs last ${day}`,
      link: 'See why',
    },
    flow: {
      line: (people: string, event: string, days: number) =>
        `${people} people did ${event} in the last ${days} days · the flow is still off`,
      link: 'Turn on',
    },
    connectMeta: {
      title: 'Connect Meta',
      sub: 'See what your ads sell, and publish new ones from here',
      link: 'Connect',
    },
  },
}
