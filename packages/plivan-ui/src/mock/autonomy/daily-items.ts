interface Card {
  id: string
  /** A short task, and why it is suggested now. */
  task: string
  sub: string
  /** The same two texts in full. */
  title: string
  why: string
  /** The benefit for the operator. */
  get: string
  /** The time that the task takes. */
  time: string
  /** The label of the card's button. */
  cta: string
}

interface CreativePick extends Card {
  kind: 'video' | 'image'
  productId: string
  theme: 'valentines' | 'trend'
}

interface FlowPick extends Card {
  kind: 'flow'
  flow: string
  /** Set if the flow sends a discount code. */
  discount?: true
}

interface CampaignPick extends Card {
  kind: 'campaign'
  /** The mission that guides the operator through the pick step by step. */
  mission: 'ads'
  creativeId: string
  campaignId: string
}

interface BudgetPick extends Card {
  kind: 'budget'
  campaignId: string
  /** In dollars per day. */
  to: number
}

export type MockDailyItem = CreativePick | FlowPick | CampaignPick | BudgetPick

/** The sample shop's picks of the day. */
export const mockDaily: readonly MockDailyItem[] = [
  {
    id: 'd-1',
    kind: 'video',
    productId: 'p-1',
    theme: 'valentines',
    task: 'Make 2 Valentine’s reels of the Pet Portrait Mosaic',
    sub: 'Searches for pet portraits rise 3× from mid-January',
    title:
      'Create 2 video creatives of your Pet Portrait Mosaic for Valentine’s, with the “love letters” theme',
    why: 'Valentine’s gifting searches for pet portraits rise 3× from mid-January. Your last reel brought 3 orders.',
    get: '2 reels ready to post, 9:16, with the Valentine’s text',
    time: '4 min',
    cta: 'Create videos',
  },
  {
    id: 'd-2',
    kind: 'image',
    productId: 'p-3',
    theme: 'trend',
    task: 'Make a “hands holding it” image of the Coaster Set',
    sub: 'That image type is up 40% on Instagram this week',
    title: 'Make a product image in the “hands holding it” trend for the Sea Glass Coaster Set',
    why: 'This image type is up 40% on Instagram this week for home decor. You have 3 photos that fit.',
    get: '4 “hands holding” images of the Coaster Set, 1:1, ready to post',
    time: '2 min',
    cta: 'Make image',
  },
  {
    id: 'd-3',
    kind: 'flow',
    flow: 'rt-back',
    task: 'Turn on Back in stock for the Sunset Wall Mosaic',
    sub: '41 people are waiting · restocked yesterday',
    title: 'Turn on Back in stock for the 41 people who looked at the Sunset Wall Mosaic',
    why: 'It was restocked yesterday. Back-in-stock emails convert better than any other flow: about 6.7 in 100 buy.',
    get: 'One email goes out today · about 3 orders ($720)',
    time: '1 min',
    cta: 'Turn on',
  },
  {
    id: 'd-4',
    kind: 'campaign',
    mission: 'ads',
    creativeId: 'c-1',
    campaignId: 'cp-2',
    task: 'Run the unboxing reel in Gift season',
    sub: 'Your best cost per order · Gift season has no video yet',
    title: 'Run “Pet Portrait · unboxing” in the Gift season campaign',
    why: 'It has your best cost per order this month ($6.10). Gift season has no video yet.',
    get: 'Your best reel running in Gift season from tomorrow · $8 a day',
    time: '1 min',
    cta: 'Run it',
  },
  {
    id: 'd-5',
    kind: 'budget',
    campaignId: 'cp-1',
    to: 18,
    task: 'Raise “Pet lovers · Reels” to $18 a day',
    sub: 'It hit its cap by 4 pm on 5 of the last 7 days',
    title: 'Raise the daily budget of “Pet lovers · Reels” from $12 to $18',
    why: 'It hit its spend cap by 4 pm on 5 of the last 7 days, at $6.10 per order.',
    get: 'About 6 more orders a week for $42',
    time: '1 min',
    cta: 'Raise budget',
  },
  {
    id: 'd-6',
    kind: 'flow',
    flow: 'rt-winback',
    discount: true,
    task: 'Turn on Win-back for 38 quiet customers',
    sub: 'No order in 90 days · 1.5× your usual gap',
    title: 'Turn on Win-back for the 38 customers with no order in 90 days',
    why: 'That is 1.5× your usual gap between orders. Three emails with a $20 code that expires, then one SMS.',
    get: '3 emails + 1 SMS over two weeks · about 2 orders',
    time: '2 min',
    cta: 'Turn on',
  },
]
