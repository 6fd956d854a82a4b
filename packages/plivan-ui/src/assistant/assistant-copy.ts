import { ASSISTANT_REQUESTS } from '@plivan/contract/questions.ts'
import { plural } from '../lib/words.ts'
import type { RichParts } from './skills/rich-text.ts'

const bold = (words: string) => ({ b: words })

/** All texts of the assistant. */
export const ASSISTANT_COPY = {
  name: 'Assistant',
  titles: {
    recent: 'Recent conversations',
    new: 'New conversation',
    wide: 'Make it wider',
    narrow: 'Make it narrower',
    close: 'Close',
    attach: 'Add a video or picture',
    takeOff: 'Take it off',
    send: 'Send',
    stop: 'Stop waiting',
  },
  greeting: (name: string) => (name ? `What can I do, ${name}?` : 'What can I do?'),
  emptyText: 'I know your ads, products and numbers.',
  placeholder: 'Ask, or type / for a command',
  hint: 'It prepares changes. Nothing happens before you press the button.',
  resumed: 'Continuing an earlier conversation',
  noRecent: 'Nothing asked yet.',
  recentFailed: 'Couldn’t load your conversations',
  commands: 'Commands',
  enter: 'Enter',

  ask: {
    thinking: 'Thinking',
    slow: 'This takes a while. You can go on working.',
    busy: 'Too many people are asking right now. Try again in a minute.',
    unreachable: (reason: string) => `Your question did not get through. ${reason}`,
    failed: (reason: string) => `I could not answer that. ${reason}`,
    noAnswer: 'I have no answer to that.',
    generateSay: (page: string) => `Here are the words for it. You send them in ${page}.`,
    balance: (credits: string) => `You have ${credits} credits.`,
    nextSteps: 'What to ask next',
    refused: 'That did not work. Have a look at the page, and try again.',

    numbersMeta: 'From your Meta ads',
    openData: 'Open Data',
    campaignMeta: 'Campaign at Meta',
    rows: {
      dailyBudget: 'Budget',
      spend: 'Spend',
      purchases: 'Purchases',
      roas: 'ROAS',
      code: 'Code',
      off: 'Discount',
      endsAt: 'Ends',
    },
    aDay: (amount: string) => `${amount} a day`,
    openCampaigns: 'Open Campaigns',

    make: { video: 'Make a video ad', image: 'Make product pictures' },
    videoFor: (name: string) => `Make a video ad for ${name}`,
    generateHead: 'A new chat',
    generateMeta: 'Nothing is made before you send it',
    openGenerate: (page: string) => `Open ${page}`,

    off: { percent: (n: number) => `${n}% off`, amount: (money: string) => `${money} off` },
    withCode: (off: string, code: string) => (off ? `${off} · code ${code}` : `code ${code}`),
    discountTitle: 'A discount code',
    discountMeta: 'Nobody sees it before you save it',
    notNow: 'Not now',
    saveCode: 'Save code',
    discountApplied: (code: string) => `${code} is saved`,
    discountToast: (code: string) => `Discount code ${code} saved`,
    discountAppliedSay: (sale: string) => `Your ads can now say: ${sale}.`,
    dismissedSay: 'All right, no code then.',

    buyCredits: 'Buy credits',
    upgradeTo: (plan: string) => `Upgrade to ${plan}`,
    actions: {
      buy_credits: 'Buy credits',
      change_plan: 'See plans',
      see_plans: 'See plans',
      credit_history: 'Credit history',
      open_billing: 'Open Billing',
      connect_meta: 'Connect Meta',
      open_chat: 'Open the chat',
    },
  },

  task: {
    label: 'Make it a chat',
    title: (page: string) => `${page} takes it from here`,
    creating: 'Making a chat',
    created: (number: number) => `Chat ${number} made`,
    open: 'Open',
    failed: 'No chat was made.',
    retry: 'Try again',
    ofCard: (number: number, stage: string) => `Chat ${number} · ${stage}`,
  },

  attach: {
    failed: (reason: string) => `Your Library could not be read. ${reason}`,
    none: 'There is nothing finished in your Library yet.',
    title: 'Finished videos and pictures',
  },

  review: 'Review, then apply',
  doYouMean: (name: string) => `Do you mean ${name}?`,
  twins: (name: string) =>
    `Several campaigns are called ${name}. Open the one you mean, and ask me there.`,

  upload: {
    loading: 'I am still looking through your Library. Ask me again in a moment.',
    failed: (reason: string) => `I could not look through your Library. ${reason}`,
    which: (names: string) => `Which one do you mean, ${names}?`,
    none: 'I found nothing finished that fits. Select the one you mean in the Library and press “Upload to a campaign”, or make one first.',
    notFound:
      'I did not find that one. Add it with the plus, or select it in the Library and press “Upload to a campaign”. What is it called?',
    found: {
      name: (kind: string) => ` is the ${kind} you named.`,
      product: (kind: string) => ` is the newest ${kind} of that product.`,
      newest: (kind: string) => ` is your newest ${kind}.`,
      attached: (kind: string) => ` is the ${kind} you added.`,
      meant: (kind: string) => ` is the ${kind} we talked about.`,
    },
    kinds: { video: 'video', image: 'picture' },
    running: (name: string, budget: string | null, spend: string, purchases: string) =>
      ` ${name} has ${budget ? `a budget of ${budget} a day` : 'no daily budget'}. ` +
      `In 30 days it spent ${spend} and brought ${purchases}.`,
    head: (campaign: string) => `Upload to ${campaign}`,
    rows: {
      render: 'Render',
      campaign: 'Campaign',
      placement: 'Placement',
      budget: 'Budget',
    },
    placements: { video: 'Reels', image: 'Feed' },
    stays: (budget: string | null) => (budget ? `Stays at ${budget} a day` : 'Stays as it is'),
    pickAnother: 'Pick another',
    upload: 'Upload',
    applied: 'Uploaded',
    appliedSay: (campaign: string) => `Turn it on in ${campaign} when you like.`,
    whichCampaign: (names: string) => `Which campaign should it go to, ${names}?`,
  },

  budget: {
    whichCampaign: (names: string) => `Which campaign’s budget do you mean, ${names}?`,
    unclear: 'I am not sure which amount you mean. What should it spend a day?',
    likely: {
      up: ASSISTANT_REQUESTS.budgetUp,
      down: ASSISTANT_REQUESTS.budgetDown,
      to: ASSISTANT_REQUESTS.budgetTo,
    },
    askAmount: 'What should it spend a day?',
    outOfRange: (amount: string, most: string) =>
      `${amount} a day is not possible. A budget can be up to ${most} a day.`,
    notDaily: (name: string): RichParts => [
      bold(name),
      ' has no daily budget. What it may spend is set in Ads Manager.',
    ],
    same: (name: string, budget: string): RichParts => [
      bold(name),
      ` already has ${budget} a day.`,
    ],
    against: (name: string, now: string, after: string, direction: 'up' | 'down'): RichParts => [
      bold(name),
      ` has ${now} a day, so ${after} would be ${direction === 'up' ? 'less' : 'more'}. ` +
        'What should it spend a day?',
    ],
    spent: (spend: string, purchases: string) => ` spent ${spend} and brought ${purchases}.`,
    change: (now: string, after: string, direction: 'up' | 'down') =>
      ` This ${direction === 'up' ? 'raises' : 'lowers'} its budget from ${now} to ${after} a day.`,
    quarter: (now: string, after: string) =>
      ` A quarter more is a safe step: from ${now} to ${after} a day.`,
    head: (name: string) => `Budget of ${name}`,
    rows: {
      campaign: 'Campaign',
      now: 'Budget now',
      spend: 'Spend · last 30 days and today',
      purchases: 'Purchases',
    },
    amountMeta: 'Tell me the amount',
    // Has no currency sign, so that the example fits every currency.
    amountNote: (name: string) => `For example: “${ASSISTANT_REQUESTS.budgetTo(name, '50')}”`,
    apply: 'Apply',
    applied: (amount: string) => `The budget is ${amount} a day`,
    appliedSay: 'Done. Meta needs a few hours to get used to it.',
  },

  flows: {
    open: 'Open Retargeting',
    soon: 'Retargeting is coming soon. It will write to people who left without buying.',
    ads: ' runs ads. Its budget and its people are on its own page.',
    none: 'You have no flows that write to people yet.',
    allOff: (count: number, names: string) => `${plural(count, 'flow')} and none is on: ${names}.`,
    live: (count: number, names: string, money: string) =>
      `${plural(count, 'flow')} ${count === 1 ? 'is' : 'are'} on: ${names}. Brought back: ${money}.`,
    went: (reached: string, back: string, money: string) =>
      ` reached ${reached} people and brought ${back} back, who spent ${money}.`,
    off: (who: string) => ` is off. It would have written to ${who}.`,
    offUncounted: ' is off and ready.',
    withoutEvent: ' is off, and does not know what starts it yet.',
    who: (count: string, days: number) => `${count} people in ${days} days`,
    whoUnknown: 'Not counted yet',
    liveMeta: 'On',
    pickMeta: 'Needs an event',
    rows: {
      reached: 'Reached',
      back: 'Came back',
      recovered: 'Spent',
      startsWhen: 'Starts when',
      who: 'Who gets it',
    },
    see: 'See the flow',
    steps: 'See the steps',
    pickEvent: 'Pick an event',
    turnOn: 'Turn on',
    applied: 'It is on · ',
    appliedSay: (name: string) => `Ask me in a few days whom ${name} has brought back.`,
    already: ' is on already. It',
  },

  purchases: (count: number) => plural(count, 'purchase'),
  labels: { now: 'Now', after: 'After' },

  handover: {
    head: 'Write to our team',
    meta: 'This conversation and the page go with it',
    offer: 'Our team can help with this.',
    write: 'Write to them',
    no: 'No, thanks',
    send: 'Send',
    field: 'Your message',
    answerComes: (email: string) => `The answer comes here and to ${email}.`,
    sentHead: 'Sent to our team',
    view: 'View',
    declinedLine: 'No message was sent.',
    failed: 'Your message was not sent.',
    failedSay: (reason: string) => `Your message was not sent. ${reason}`,
    /** How the card is described in the conversation that is sent with later questions. */
    turns: {
      offer: 'I offered to write to the support team.',
      draft: (draft: string) => `I prepared a message to the support team: ${draft}`,
      emptyDraft: 'I prepared a message to the support team.',
      sent: (draft: string) => `This was sent to the support team: ${draft}`,
      declined: 'No message to the support team was wanted.',
    },
  },
}
