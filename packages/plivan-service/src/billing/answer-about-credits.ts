import type { AskAnswer, AskedQuestion } from '@plivan/contract/records/assistant.ts'
import type { Call, Service } from '../module.ts'
import { productsOf } from '../products/stored-product.ts'
import { answerPriceQuestion, priceList } from './answer-about-prices.ts'
import { nextGrantAt } from './billing-account.ts'
import { CREDIT_PRICES, planNamed, pricedPlans } from './catalogue.ts'
import { creditsOf } from './credits.ts'

const PAYMENT = /\b(?:charged|refunds?|paid twice|money back)\b/i
const BILLS =
  /\b(?:invoices?|receipts?|subscription|(?:credit|my|our|another|new) card|payment method|how (?:do|can) i cancel|(?:can i|i want to) cancel(?=\W*$)|(?:cancel|end|upgrade|downgrade|change)\b.*\bplan)\b/i
const CREDITS = /\b(?:credits?|(?:my|which) plan|money (?:do i have )?left)\b/i
/** In a question that does not mention ads, "it" means the application. */
const OWN_PRICE =
  /^\W*(?:(?:what|how much) (?:does|do|will|would) (?:it|this)(?: all)? cost(?: me)?(?: (?:a|per|each) month)?|how much is (?:it|this)|is (?:it|this) free|(?:do|will) i have to pay(?: for (?:it|this))?|can i (?:try|use) (?:it|this) for free)\W*$/i
const ADS = /\b(?:ads?|campaigns?|sp[ae]n[dt])\b/i
/** After "Gift boxes cost $224 and brought 19 purchases", "it" means that campaign. */
const FIGURES = /\b(?:cost|sold|brought|purchases?)\b/i
const MAKES = /^\/make-|\b(?:make|create)\b.*\b(?:videos?|reels?|pictures?|images?|ads?)\b/i

/** Answers the assistant's questions about credits, plans and payments. */
export function answerAboutCredits(
  { store }: Service,
  { message, support, conversation }: AskedQuestion,
  { account, organization }: Call,
): AskAnswer | undefined {
  if (PAYMENT.test(message)) {
    const card = { kind: 'support_message', draft: message } as const
    return support
      ? { text: 'I cannot see payments. Our team can, and I wrote down what they need.', card }
      : { text: 'Your payments are listed under Billing.', openScreens: ['billing'] }
  }
  if (BILLS.test(message)) return answerAboutBills(account, organization)
  const { balance, monthly, monthlyLeft } = creditsOf(store, organization.id)
  const price = answerPriceQuestion(message, productsOf(store, organization.id))
  if (price) return { text: `${price} You have ${balance.toLocaleString('en-US')} credits.` }
  const isAboutAds = conversation
    .slice(-2)
    .some(({ role, text }) => (role === 'user' ? ADS : FIGURES).test(text))
  if (OWN_PRICE.test(message) && !isAboutAds) {
    return {
      text: `${priceList()} The credits come with your plan, and you see each price first.`,
      ...(organization.platform !== 'enterprise' && {
        card: {
          kind: 'facts',
          topic: 'credits',
          title: 'Credits',
          rows: [{ label: 'Left', value: balance.toLocaleString('en-US') }],
          actions: [{ kind: 'see_plans', primary: true }],
        },
      }),
    }
  }
  const plan = planNamed(organization.plan)
  if (MAKES.test(message) && balance < CREDIT_PRICES.image) {
    // Enterprise plans are agreed on individually, so there is no next plan to offer.
    const plans = organization.platform === 'enterprise' ? [] : pricedPlans(false)
    const next = plans.find(({ credits }) => (credits ?? 0) > (plan?.credits ?? 0))
    return {
      text: 'That takes more credits than you have.',
      card: { kind: 'credits_short', balance, ...(next && { nextPlan: { name: next.name } }) },
    }
  }
  if (!CREDITS.test(message)) return undefined
  const renewsAt = nextGrantAt(store, organization.id)
  // An unpaid plan counts as the free one until it is paid.
  const isUnpaid = organization.subscription?.status === 'unpaid'
  const count = (credits: number) => credits.toLocaleString('en-US')
  const videos = Math.floor(balance / CREDIT_PRICES.video)
  const enough =
    videos === 0
      ? `A video of 15 seconds takes ${CREDIT_PRICES.video}.`
      : `That is enough for ${videos} video${videos === 1 ? '' : 's'} of 15 seconds.`
  return {
    text: `You have **${count(balance)} credits**. ${enough}`,
    card: {
      kind: 'facts',
      topic: 'credits',
      title: 'Credits',
      meta: plan && !isUnpaid ? `${plan.name} plan` : null,
      rows: [
        { label: 'Left', value: count(balance), strong: true },
        { label: 'This month', value: `${count(monthlyLeft)} of ${count(monthly)} left` },
        ...(renewsAt ? [{ label: 'New credits', value: dayOf(renewsAt) }] : []),
      ],
      actions: [{ kind: 'credit_history' }, { kind: 'buy_credits', primary: true }],
    },
  }
}

function answerAboutBills(
  { ownsOrganization }: Call['account'],
  { platform }: Call['organization'],
): AskAnswer {
  if (!ownsOrganization) {
    return { text: 'Only whoever manages your account sees its plan, card and invoices. Ask them.' }
  }
  const text =
    platform === 'enterprise'
      ? 'Your plan and invoices are under Billing. The plan was arranged with us, so write to us to change or end it.'
      : 'Your plan, card and invoices are under Billing. You can change or end the plan there.'
  return { text, openScreens: ['billing'] }
}

const dayOf = (iso: string) =>
  new Date(iso).toLocaleDateString('en-US', { month: 'short', day: 'numeric' })
