import { currencyMatches, printed } from '@plivan/contract/currencies.ts'
import {
  BUDGET_WORDS,
  type BudgetOrder,
  readBudgetOrder,
} from '@plivan/contract/reading/budget-order.ts'
import { isQuestion } from '@plivan/contract/reading/is-question.ts'
import { inQuotes, knownWords, openSentence } from '@plivan/contract/reading/sentence.ts'
import { createIdeaReader } from '@plivan/contract/reading/take-ideas.ts'
import { takeNames } from '@plivan/contract/reading/take-names.ts'
import type { AskAnswer, AskedQuestion } from '@plivan/contract/records/assistant.ts'
import { itemsOf, nameOf, type StoredItem } from '../../library/stored-item.ts'
import type { Call, Service } from '../../module.ts'
import { productsOf } from '../../products/stored-product.ts'
import type { Stored } from '../../store/tables.ts'
import type { AdBooks } from './ad-books.ts'
import { bySpend, moneyIn } from './figures-in-words.ts'

type Campaign = AdBooks['usual']['campaigns'][number]

interface Known {
  /** The campaigns that can be changed. */
  campaigns: Campaign[]
  /** Everything at Meta that a message can name. */
  named: readonly { name: string }[]
  currency: string
}

/** Answers requests to change something at Meta. The page determines which change is meant. */
export function answerAboutChanges(
  { store }: Service,
  asked: AskedQuestion,
  { organization }: Call,
  { campaigns, named, currency }: Known,
): AskAnswer | undefined {
  const { message, lanes, page } = asked
  const creatives = itemsOf(store, organization.id)
  const titles = creatives.map((item) => ({ name: nameOf(item) }))
  const order = meansTitle(message, campaigns, titles) ? undefined : budgetOrderIn(asked, campaigns)
  const upload = uploadIn(asked, campaigns, [
    ...titles,
    // Some of these products have been deleted since. Videos of the whole shop have none.
    ...creatives.flatMap(({ product }) => (product ? { name: product } : [])),
    ...productsOf(store, organization.id),
  ])
  // After a change of budget, "Add the mug to Gift boxes" is no reply, although it names a campaign.
  if (order && (order.isWhole || !upload?.isNamed))
    return lanes.includes('campaign_change') ? budgetAnswer(order, campaigns, currency) : undefined

  if (!upload)
    return !isQuestion(message) && switchesAd(message, named) ? switchAnswer(undefined) : undefined
  if (upload.isSwitch) return switchAnswer(upload.campaign)
  if (!lanes.includes('campaign_change')) return undefined
  if (upload.unread.length > 0)
    return notFollowed(
      upload.unread,
      'I can put one video or picture into one campaign at a time, and only right away.',
    )
  const change = changeIn(upload.campaign, campaigns)
  if (!upload.isThisOne || asked.mediaAssetId) return change
  const chat = page?.itemId && store.get('tickets', page.itemId)
  const onPage = creatives.filter((item) =>
    chat ? isResultOf(chat, item) : item.id === page?.itemId,
  )
  const meant = onPage.filter(({ media }) => !OTHER_MEDIUM[media].test(upload.words))
  if (chat && meant.length !== 1) return askWhich(meant, upload.campaign)
  return { ...change, laneMediaAssetId: meant[0]?.id }
}

function askWhich(items: StoredItem[], campaign: Campaign | undefined): AskAnswer {
  const place = campaign?.name ?? 'a campaign'
  const names = new Set(items.toReversed().map(nameOf))
  const nextSteps = [...names].map((name) => `Put “${name}” into ${place}`)
  return { text: 'Which one do you mean?', nextSteps }
}

/** Words that rule out a video, and those that rule out a picture. */
const OTHER_MEDIUM = {
  video: /\b(?:picture|photo|image)\b(?! campaign)/,
  image: /\b(?:video|reel|clip)\b(?! campaign)/,
}

/** Whether a chat shows this item as its result. Copies with text have another verdict. */
const isResultOf = ({ remoteId }: Stored<'tickets'>, item: StoredItem) =>
  item.chatId === remoteId && item.kind === 'ad' && ['pending', 'approved'].includes(item.verdict)

/** Returns the requested budget change. A reply may complete an earlier request. */
function budgetOrderIn(
  asked: AskedQuestion,
  campaigns: Campaign[],
): BudgetOrder<Campaign> | undefined {
  const own = readBudgetOrder(asked.message, campaigns)
  if (!own || own.isWhole) return own
  // "Pause Gift boxes" and "Add this to Gift boxes" are not replies, although they name a campaign.
  if (changesAds(asked.message, campaigns)) return undefined
  const before = messageBefore(asked)
  const order = before && budgetOrderIn(before, campaigns)
  return order && { ...own, campaigns: own.campaigns.length > 0 ? own.campaigns : order.campaigns }
}

/** Returns the operator's message before this one, with the conversation up to it. */
function messageBefore(asked: AskedQuestion): AskedQuestion | undefined {
  const at = asked.conversation.findLastIndex(({ role }) => role === 'user')
  const turn = asked.conversation[at]
  return turn && { ...asked, message: turn.text, conversation: asked.conversation.slice(0, at) }
}

function budgetAnswer(
  { campaigns: [campaign, another], signs, unread }: BudgetOrder<Campaign>,
  all: Campaign[],
  currency: string,
): AskAnswer {
  if (campaign && another) {
    return {
      text: 'I change one campaign at a time. Which one comes first?',
      nextSteps: [campaign.name, another.name],
    }
  }
  if (unread.length > 0) {
    const name = campaign?.name ?? all[0]?.name ?? 'it'
    return notFollowed(
      unread,
      `I set what a campaign may spend a day, from now on, such as “Set ${name} to ${moneyIn(currency)(50)} a day”.`,
    )
  }
  const other = signs.find((sign) => !currencyMatches(currency, sign))
  if (other) {
    const text = `Your ad account counts in ${currency}, so I cannot set a budget in ${printed(other)}.`
    return { text }
  }
  const asked = campaign && `What should **${campaign.name}** spend a day?`
  return changeIn(campaign, all, asked)
}

const notFollowed = (unread: readonly string[], instead: string): AskAnswer => ({
  text: `I cannot follow ${inQuotes(unread)}, so nothing changes. ${instead}`,
  openScreens: ['campaigns'],
})

const changeIn = (
  campaign: Campaign | undefined,
  all: Campaign[],
  text = 'Which campaign do you mean?',
): AskAnswer => ({
  text,
  lane: 'campaign_change',
  ...(campaign && { laneCampaignId: campaign.id }),
  nextSteps: all.toSorted(bySpend).map(({ name }) => name),
  openScreens: ['campaigns'],
})

const ideas = createIdeaReader({
  command: '/campaign',
  upload: 'upload, publish, put, add, run, launch, post, attach, use',
  switch:
    'pause, stop, resume, unpause, turn on, turn off, turn, switch on, switch off, switch, delete, remove, rename, duplicate, copy',
  creative:
    'video, videos, reel, reels, clip, picture, pictures, photo, photos, image, images, this, this 1, it, that, that 1',
  newest: 'newest, latest, new, last, finished',
  place: 'campaign, campaigns, ads, ad, instagram, facebook, meta, into, on, off',
})
const KNOWN = knownWords(ideas.words)

function changesAds(message: string, campaigns: Campaign[]) {
  const sentence = openSentence(message, { words: KNOWN, named: campaigns })
  const isNamed = takeNames(sentence, campaigns).length > 0
  const said = new Set(ideas.take(sentence).map(({ idea }) => idea))
  // "Put it at $50" is about a budget.
  const isUpload = isNamed && said.has('upload') && said.has('creative')
  return said.has('switch') || (isUpload && !/\d/.test(sentence.rest()))
}

/**
 * Whether the message is an order such as "Pause October in a jar". If the answer gave the ad's
 * figures, it would seem as if the ad had been paused.
 */
function switchesAd(message: string, ads: readonly { name: string }[]) {
  const sentence = openSentence(message, { words: KNOWN, named: ads })
  const isNamed = takeNames(sentence, ads).length > 0
  const said = ideas.take(sentence)
  // Ads are renamed together with their videos, in the Library.
  const isSwitch = said.every(({ idea, words }) => idea === 'switch' && words !== 'rename')
  return isNamed && said.length > 0 && isSwitch && sentence.left().length === 0
}

/** "Put One more cup into Gift boxes" names a video, although it sounds like an amount. */
function meansTitle(message: string, campaigns: Campaign[], titles: { name: string }[]) {
  const sentence = openSentence(message, { words: KNOWN, named: [...campaigns, ...titles] })
  takeNames(sentence, campaigns)
  // A single word, such as "50", can also mean an amount.
  const clear = titles.filter(({ name }) => name.includes(' '))
  const isNamed = takeNames(sentence, clear).length > 0
  // "Add $10 to the summer sale campaign" is about money, even if a video is called "Summer sale".
  const isOnMoney = readBudgetOrder(sentence.rest(), []) !== undefined
  const isUpload = ideas.take(sentence).some(({ idea }) => idea === 'upload')
  // The name alone answers our question.
  return isNamed && !isOnMoney && (isUpload || sentence.left().length === 0)
}

/** Returns the requested upload. The answer to our question completes the request before it. */
function uploadIn(
  asked: AskedQuestion,
  campaigns: Campaign[],
  creatives: { name: string }[],
): ReturnType<typeof readUpload> {
  const own = readUpload(asked.message, campaigns, creatives)
  if (!own || own.isWhole) return own
  // Unless we have just asked, a name alone asks for figures.
  if (!asked.conversation.at(-1)?.text.endsWith('?')) return undefined
  const before = messageBefore(asked)
  const request = before && uploadIn(before, campaigns, creatives)
  const campaign = own.campaign ?? request?.campaign
  // The name of a video does not answer "Which campaign do you mean?".
  if (!request || !campaign) return undefined
  // But it answers which one "this" is.
  return { ...request, campaign, isThisOne: request.isThisOne && own.campaign !== undefined }
}

/**
 * In "Is it possible to put my newest video into it?", "it" means no video. "The video from Gift
 * boxes" is not the open one either. Each name has been replaced with a comma.
 */
const THIS_ONE =
  /(?<!\b(?:into|to|in|is|would) )\b(?:this|that|it|(?:the|my) (?:video|picture)(?! of\b| from +,))\b/i

const INTO = '(?:to|into|in|on|for) +(?:(?:the|my|our) +)?(?:campaign +)?'
/**
 * In "Add the Dusk lamp to Gift boxes", a video is meant, although a campaign has its name. Each name
 * of a campaign has been replaced with "NAME".
 */
const VIDEO_INTO = new RegExp(
  String.raw`(?<!\b${INTO})NAME +(?:(?:video|reel|clip|picture|photo|image) +)?${INTO}NAME(?!.*NAME)`,
)

/** Words that a reply may contain besides names, as in "the Hearth candle video". */
const BESIDE_NAMES = new Set(['the', 'video', 'picture'])

/** Reads which creative should be added to which campaign. */
function readUpload(message: string, campaigns: Campaign[], creatives: { name: string }[]) {
  const sentence = openSentence(message, { words: KNOWN, named: [...campaigns, ...creatives] })
  const places = takeNames(sentence, campaigns)
  const isVideoInto = VIDEO_INTO.test(sentence.rest('NAME'))
  // Otherwise, the page finds which of several is meant: "For Candles, use the Gifts video".
  const campaign = places.length === 1 || isVideoInto ? places.at(-1) : undefined
  const named = takeNames(sentence, creatives)
  // Names are removed, because a campaign may be called "Video ads".
  const words = sentence.rest(',')
  // The name of a video may itself be a question.
  const names = [...places, ...named]
  if (isQuestion(names.reduce((rest, { name }) => rest.replace(name, 'it'), message))) {
    return undefined
  }
  const isReply = places.length + named.length > 0 && sentence.left(BESIDE_NAMES).length === 0
  const said = new Set(ideas.take(sentence).map(({ idea }) => idea))
  const isSwitch =
    said.has('switch') && !said.has('upload') && (places.length > 0 || said.has('place'))
  const isUpload =
    said.has('upload') &&
    (places.length > 0 || said.has('place')) &&
    (places.length + named.length > 0 || said.has('creative'))
  const isWhole = said.has('command') || isSwitch || isUpload
  if (!isWhole && !isReply) return undefined
  const partsOfNames = new Set(
    [...campaigns, ...creatives].flatMap(({ name }) => name.toLowerCase().match(/\p{L}+/gu) ?? []),
  )
  const left = sentence.left()
  // The page resolves partial names of creatives.
  const unread = left.filter((each) => !each.split(' ').every((word) => partsOfNames.has(word)))
  // "Put Gift boxes up" names no video, even if one is called "Stay up".
  const isNamed = isVideoInto || named.length + sentence.left(BUDGET_WORDS).length > 0
  return {
    campaign,
    isWhole,
    isSwitch,
    isNamed: isUpload && isNamed && unread.length === 0,
    isThisOne: named.length === 0 && left.length === 0 && THIS_ONE.test(words),
    words,
    unread,
  }
}

function switchAnswer(campaign: Campaign | undefined): AskAnswer {
  const place = campaign
    ? `Open **${campaign.name}** there, or Ads Manager to change it as a whole`
    : 'Open the campaign there'
  return {
    text: `I cannot switch, rename or delete ads. An ad is renamed with its video in the Library, and the rest is done in Campaigns. ${place}.`,
    openScreens: ['campaigns'],
  }
}
