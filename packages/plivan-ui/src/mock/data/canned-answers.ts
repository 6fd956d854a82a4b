export interface CannedAnswer {
  /** The text that is shown while the answer is loading. */
  thinking: string
  /** Text between double asterisks is bold. */
  text: string
  /** Each bullet has a label, a colon and figures. */
  bullets: readonly string[]
  chart: 'bars' | 'line' | 'donut'
}

const answers: Readonly<Record<string, CannedAnswer>> = {
  'Which product sells best after a video?': {
    thinking: 'Finding orders placed within 48 h of a video',
    text: 'The **Pet Portrait Mosaic** wins: 11 of the 19 post-video orders. The unboxing reel converts 2.4× better than the process video.',
    bullets: [
      'Pet Portrait: 11 orders · $2,079',
      'Sea Glass Coaster Set: 5 orders · $180',
      'Starter Kit: 3 orders · $144',
    ],
    chart: 'bars',
  },
  'What is my best posting time?': {
    thinking: 'Comparing reach and orders by posting hour',
    text: '**Tuesday 6 pm**: 3 of your 5 best sales days followed a Tuesday-evening post.',
    bullets: [
      'Tue 6 pm: 412 reach · 2 orders avg',
      'Thu 6 pm: 380 reach · 1.5 orders',
      'Weekends: 190 reach · 0.5 orders',
    ],
    chart: 'bars',
  },
  'Why did sales drop on Sunday?': {
    thinking: 'Looking at Sunday sessions, ads and posts',
    text: 'No post went out Saturday and the “Pet lovers” campaign hit its cap at 4 pm. Sessions fell 38%, conversion stayed at 2.1%.',
    bullets: ['Sessions: 96 (−38%)', 'Ad spend: $6 (cap reached)', 'Conversion: 2.1% (unchanged)'],
    chart: 'line',
  },
  'How many orders came from Instagram?': {
    thinking: 'Counting orders whose first visit came from Instagram',
    text: '**19 orders** (46%) started from an Instagram link in the last 14 days: $1,701 in sales.',
    bullets: [
      'Instagram link: 19 orders',
      'Google Shopping: 8',
      'Welcome email: 6',
      'Typed the address: 8',
    ],
    chart: 'donut',
  },
}

/** The sample shop's answers to the suggested questions, and suggestions for its board. */
export const mockBoards = {
  answers,
  askChips: Object.keys(answers),
  auto: [
    { id: 'general', name: 'General', ico: 'chart', from: 'Always on · how marketing did' },
    {
      id: 'creatives',
      name: 'Creatives',
      ico: 'video',
      from: 'From the 8 creatives in your Library',
      widgets: [
        'Orders from each creative',
        'Cost per order by creative',
        'Reach per video',
        'Best posting slot',
      ],
    },
    {
      id: 'campaigns',
      name: 'Campaigns',
      ico: 'megaphone',
      from: 'From your 3 Meta campaigns',
      widgets: ['Spend vs sales', 'ROAS by campaign', 'Cost per order', 'Reach'],
    },
    {
      id: 'retargeting',
      name: 'Retargeting',
      ico: 'target',
      from: 'From 8 flows and 6 audiences',
      widgets: ['Recovered by flow', 'Open and click rates', 'Audiences', 'Sign-ups per week'],
    },
    {
      id: 'sources',
      name: 'Sources',
      ico: 'globe',
      from: 'From 88 orders in 30 days',
      widgets: ['Sales by source', 'Orders over time', 'Conversion funnel', 'Average order value'],
    },
  ],
}

/** The answer to any other question. */
export const NO_ANSWER: CannedAnswer = {
  thinking: 'Looking through the sample numbers',
  text: 'This sample shop knows the answers to the suggested questions only. Your own shop answers any question about its ads.',
  bullets: [],
  chart: 'line',
}
