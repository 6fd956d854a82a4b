import type { Ticket } from '@plivan/contract/records/ticket.ts'
import { VIDEO_LAST_GATE } from '../constants.ts'
import { adRunItems, presentCards, type ResultCard, resultCards } from '../results/result-cards.ts'
import { reviewCards } from '../results/review-step.ts'

type Made = Pick<Ticket, 'execution' | 'variants'>

/** How many results of the current step are finished, or null before there are any. */
export function makingProgress(ticket: Made) {
  const { cards } = reviewCards(ticket)
  if (cards.length === 0) return null
  return { made: cards.filter(({ status }) => status !== 'rendering').length, want: cards.length }
}

/** How many pictures and videos a run has delivered. */
export function renderCounts(ticket: Made) {
  const kinds =
    ticket.variants.length > 0
      ? reviewCards(ticket)
          .cards.filter(({ url }) => url)
          .map(({ media, step }) => media === 'video' && step === VIDEO_LAST_GATE)
      : presentCards(resultCards(ticket.execution.result)).flatMap(videosOfCard)
  const videos = kinds.filter(Boolean).length
  return { images: kinds.length - videos, videos }
}

/** For each file of the card, whether it is a video. */
function videosOfCard(card: ResultCard): boolean[] {
  switch (card.kind) {
    case 'images':
      return card.items.map(() => false)
    case 'videos':
      return card.items.map(() => true)
    case 'ad_run':
      return adRunItems(card.result).map(({ item }) => item.media === 'video')
    case 'markdown':
    case 'meta_insights':
      return []
  }
}
