import { FILLERS, wordsOf } from '@plivan/contract/reading/sentence.ts'
import { type Products, readRequest } from '../orders/read-request.ts'
import { amountOf } from '../tickets/life/plan-words.ts'
import { priceOf, USUAL_SECONDS } from '../tickets/price.ts'
import { asksCost, textSays } from '../words/sayings.ts'
import { CREDIT_PRICES } from './catalogue.ts'

const PRICE_WORDS = wordsOf(
  `${[...FILLERS].join(' ')} how best what what's whats many cost costs price prices pay charge credits credit expensive buy take takes together total`,
)

/** Answers questions about the cost of videos and pictures, if every word was understood. */
export function answerPriceQuestion(message: string, products: Products = []) {
  if (!asksCost(message)) return undefined
  const { jobs, namesMedia, wishes, unread } = readRequest(message, {
    products,
    before: { seconds: USUAL_SECONDS },
  })
  const isRead = unread.every((words) => words.split(' ').every((word) => PRICE_WORDS.has(word)))
  if (!namesMedia || !isRead) return undefined
  const { seconds = USUAL_SECONDS } = wishes
  const isList = jobs.every(({ count }) => count === 1) && wishes.seconds === undefined
  if (isList) return priceList()
  const costing = jobs.map((job) => ({ ...job, seconds }))
  const lines = costing.map((job) => {
    const length = job.media === 'video' ? ` of ${seconds} seconds` : ''
    return `${amountOf(job)}${length}: **${priceOf([job])} credits**.`
  })
  const sum = lines.length > 1 ? [`Together: **${priceOf(costing)} credits**.`] : []
  return [...lines, ...sum].join(' ')
}

/** Answers a question about prices or the remaining credits. */
export const answerPriceOrBalance = (message: string, balance: number, products?: Products) =>
  answerPriceQuestion(message, products) ??
  (textSays('balance', message)
    ? `You have **${balance.toLocaleString('en-US')} credits**.`
    : undefined)

/** Lists the prices of videos and pictures. */
export function priceList() {
  const { image, videoLengths = [] } = CREDIT_PRICES
  const videos = videoLengths.map(
    ({ seconds, credits }) => `A video of ${seconds} seconds takes **${credits} credits**.`,
  )
  const picture = `A picture takes **${image}**.`
  return [...videos, picture].join(' ')
}
