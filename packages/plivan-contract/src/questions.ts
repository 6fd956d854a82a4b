/*
 * All that the application asks by itself, or offers to ask: links, suggestions, next steps, missions and
 * commands. Pages and the server take the words from here, and the server has an answer to each.
 */

/** About what the ads cost and sold. */
export const NUMBER_QUESTIONS = {
  /** `before` is the weekday that the sales are compared with. */
  whySalesFell: (percent: number, when: 'yesterday' | 'today so far', before: string) =>
    `Why did sales fall ${percent}% ${when} compared with last ${before}?`,
  /** The same days as those of the mission that asks it. */
  whyWeek: 'Why did my sales change in the last 7 days?',
  changes: 'What changed since the period before?',
  salesLastWeek: 'What did my ads sell last week?',
  spendAndSales: 'What did we spend, and what came back?',
  purchases: 'How many purchases were there?',
  bestCampaign: 'Which campaign sold best?',
  bestAds: 'Which ads sell best?',
  adsToPause: 'Which ads should I pause?',
  buyers: 'Who buys from my ads?',
  bestProduct: 'Which product sells best after a video?',
} as const

/** What the assistant is asked for. */
export const ASSISTANT_REQUESTS = {
  reel: (product: string) => `Make a reel for ${product}`,
  video: (product: string) => `Make a video of ${product}`,
  pictures: (product: string) => `Make pictures of ${product}`,
  anyVideo: 'Make a video for my shop',
  anyPictures: 'Make pictures of my product',
  credits: 'How many credits do I have left?',
  textOnVideo: 'How do I put text on a video?',
  discount: 'Make a discount code of 10%',
  upload: (campaign: string) => `Put my newest video into ${campaign}`,
  budget: (campaign: string) => `Raise the budget of ${campaign}`,
  budgetUp: (campaign: string, amount: string) => `Raise the budget of ${campaign} by ${amount}`,
  budgetDown: (campaign: string, amount: string) => `Lower the budget of ${campaign} by ${amount}`,
  budgetTo: (campaign: string, amount: string) => `Set the budget of ${campaign} to ${amount}`,
  /** Asks for "Subject: …" and paragraphs, and for nothing else. */
  otherEmail: (subject: string, body: string, button: string) =>
    [
      'Rewrite this follow-up email of my shop. Keep it short and friendly, and keep its facts.',
      'Answer with a line "Subject: …" and then the paragraphs, and nothing else.',
      `Subject: ${subject}`,
      body,
      button && `Button: ${button}`,
    ]
      .filter(Boolean)
      .join('\n\n'),
} as const

/** A message may begin with one of these. */
export const COMMANDS = {
  video: '/make-video',
  pictures: '/make-image',
  campaign: '/campaign',
  flow: '/flow',
  discount: '/discount',
  numbers: '/numbers',
} as const
