/*
 * Every question and request that the application itself sends or suggests: in links, suggestions,
 * next steps, missions and commands. The pages and the server share these words, and the server has
 * an answer to each.
 */

/** Questions about what the ads cost and sold. */
export const NUMBER_QUESTIONS = {
  /** `before` is the weekday that the sales are compared with. */
  whySalesFell: (percent: number, when: 'yesterday' | 'today so far', before: string) =>
    `Why did sales fall ${percent}% ${when} compared with last ${before}?`,
  /** Must cover the same days as the mission that asks it. */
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

export const ASSISTANT_REQUESTS = {
  reel: (product: string) => `Make a reel for ${product}`,
  video: (product: string) => `Make a video of ${product}`,
  pictures: (product: string) => `Make a picture of ${product}`,
  anyVideo: 'Make a video for my shop',
  anyPictures: 'Make a picture of my product',
  credits: 'How many credits do I have left?',
  textOnVideo: 'How do I put text on a video?',
  discount: 'Make a discount code of 10%',
  upload: (campaign: string) => `Put my newest video into ${campaign}`,
  budget: (campaign: string) => `Raise the budget of ${campaign}`,
  budgetUp: (campaign: string, amount: string) => `Raise the budget of ${campaign} by ${amount}`,
  budgetDown: (campaign: string, amount: string) => `Lower the budget of ${campaign} by ${amount}`,
  budgetTo: (campaign: string, amount: string) => `Set the budget of ${campaign} to ${amount}`,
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

/** The first message of a chat that remakes a built-in ad, by the id of the ad's template. */
export const TEMPLATE_REQUESTS = {
  'b-review':
    'Answer the question that customers ask most, in three words, while the product turns.',
  'b-drop': 'Go as close as possible. One drop falls, the rings run out, and then the product.',
  'j-wear': 'Show the piece worn, turning slowly in the light, close enough to see every detail.',
  'j-box': 'Open on the closed box. It opens slowly, and the product catches the light.',
  'f-try': 'The product drops into place and suits at once. Keep it light, with a little joke.',
  'f-walk': 'Film it as if I were wearing it and looked down while I walk.',
  'c-pour': 'One take: pour it slowly and let it run. As few words as possible.',
  'c-cup': 'A comment doubts the taste. Answer it with a smile, over the finished cup or plate.',
  'h-touch': 'Let something sink into the material, so that everybody sees how soft it is.',
  'h-make': 'Show the product growing out of its raw material, from the first touch to the last.',
  'k-gift': 'The lid flies off, confetti, and there it is. For whoever needs a present this week.',
  'k-play': 'The toy crosses the picture among other toys. No child has to be in it.',
  'felt-hat-hat-day':
    'The product tips a little and settles. Ask a question, answer it, end on the price.',
  'iron-pot-long-lunch':
    'Lift the lid and show what is inside. It is for people who are in no hurry.',
  'night-serum-three-drops': 'A calm evening video. Say how little work it is.',
} as const
