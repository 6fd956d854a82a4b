import { ASSISTANT_REQUESTS, NUMBER_QUESTIONS } from '@plivan/contract/questions.ts'
import type { AskAnswer, AskedQuestion } from '@plivan/contract/records/assistant.ts'
import { doneWithIssues } from '@plivan/contract/records/execution.ts'
import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { itemsOf } from '../library/stored-item.ts'
import { NOT_CONNECTED } from '../meta/answers/answer-about-ads.ts'
import { hasLostAccess } from '../meta/connection/meta-link.ts'
import type { Call, Service } from '../module.ts'
import { productsOf } from '../products/stored-product.ts'
import { textSays } from '../words/sayings.ts'
import { boardOf } from './answers.ts'
import { productInWords } from './life/plan-words.ts'

/** Answers "What should I do next?" with the most useful next step for the shop. */
export function answerAboutNext(
  service: Service,
  { message }: AskedQuestion,
  call: Call,
): AskAnswer | undefined {
  if (!textSays('whatNext', message)) return undefined
  const { store } = service
  const { organization } = call
  const { tickets } = boardOf(service, call)
  // A chat also waits for everything that its jobs wait for, so only chats are searched.
  const waiting = tickets.find(({ parentId, reviewCount }) => parentId === null && reviewCount > 0)
  if (waiting) return openChat(waiting)

  const [product] = productsOf(store, organization.id)
  if (!product) {
    return {
      text: 'Add your first product. Every video and picture is made from its photo.',
      openScreens: ['plivan'],
    }
  }
  const { name } = product
  if (itemsOf(store, organization.id).length === 0) {
    return {
      text: `Make a first video of ${productInWords(product)}.`,
      card: { kind: 'product', name },
    }
  }
  const link = store.get('metaLinks', organization.id)
  if (!link || hasLostAccess(link, service.now())) {
    return { ...NOT_CONNECTED, text: 'Connect Meta. Then what is in your Library can become ads.' }
  }
  return {
    text: 'Nothing waits for you. See which ad sells best, and make another one like it.',
    nextSteps: [NUMBER_QUESTIONS.salesLastWeek, ASSISTANT_REQUESTS.video(name)],
  }
}

function openChat(waiting: TicketSummary): AskAnswer {
  const { id, title } = waiting
  return {
    text: 'This chat waits for you.',
    card: {
      kind: 'facts',
      topic: 'chat',
      title: title.replace(/\.$/, ''),
      rows: [{ label: 'It needs', value: neededBy(waiting), strong: true }],
      actions: [{ kind: 'open_chat', ticketId: id, primary: true }],
    },
  }
}

function neededBy({ needsInput, planReady, execution }: TicketSummary) {
  if (needsInput) return 'Your answer'
  if (planReady) return 'Your yes to its plan'
  return execution.status === 'failed' || doneWithIssues(execution) ? 'Another try' : 'Your review'
}
