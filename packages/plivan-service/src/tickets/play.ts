import type { Message } from '@plivan/contract/records/message.ts'
import { refuse } from '../http/refuse.ts'
import type { Desk } from './desk.ts'
import { restMs } from './life/apply-input.ts'
import { productIn } from './life/which-product.ts'
import { answerQuestion } from './take-answer.ts'
import { freshPlan, openQuestion, type TicketFile } from './ticket-file.ts'

/** How long the operator in a story thinks before acting. */
const THINKS_MS = 90_000
/** The operator's answers about the audience of each product. */
const AUDIENCES: Record<string, string> = {
  'hearth-candle': 'People who work from home',
  'fluted-vase': 'People who buy themselves flowers',
  'speckle-mug': 'Early risers',
  'stone-teapot': 'Hosts who cook for six',
  'soap-trio': 'People who are done with plastic bottles',
  'fireside-gift-box': 'Anyone with a birthday to remember',
  'fig-reed-diffuser': 'Renters',
  'rosemary-hand-wash': 'People with guests on the way',
  'garden-balm': 'Gardeners',
}
/** More moves than any story needs, so that an endless one is detected. */
const MOVES_MAX = 500

/**
 * Plays a chat until `fits` is true for it, or for each of its jobs. The operator in the story
 * approves everything and picks the first option of each question.
 */
export function playUntil(desk: Desk, id: string, fits: (file: TicketFile) => boolean) {
  for (let moves = 0; moves < MOVES_MAX; moves += 1) {
    const jobs = desk.jobsOf(desk.get(id))
    const open = (jobs.length > 0 ? jobs : [desk.get(id)]).filter((file) => !fits(file))
    if (open.length === 0) return
    const moving = open.find((file) => restMs(file) !== undefined)
    if (moving) {
      desk.wait(restMs(moving) ?? 0)
      desk.goOn(moving.id)
    } else {
      desk.wait(THINKS_MS)
      for (const file of open) moveOn(desk, file)
    }
  }
  refuse('VALIDATION', `“${desk.get(id).title}” never gets there.`)
}

/** Does what the ticket waits for: a review, an answer, an approval or a start. */
function moveOn(desk: Desk, file: TicketFile) {
  const { id, createdByUserId: userId = null } = file
  const asked = openQuestion(file)
  if (file.execution.status === 'waiting_review') {
    const results = file.variants.filter(({ status }) => status === 'pending')
    const variantIds = results.map((result) => result.id)
    const category = results.find(({ choices }) => choices)?.choices?.options[0]?.id
    const given = { message: '', pins: undefined, category, userId }
    desk.happen(id, { do: 'review', review: { verdict: 'approve', variantIds, ...given } })
  } else if (asked) {
    const product = productIn(file, desk.shopOf(file.organizationId)) ?? ''
    answerQuestion(desk, id, likelyAnswer(asked, AUDIENCES[product]))
  } else if (freshPlan(file)?.status === 'proposed') {
    desk.happen(id, { do: 'approve', userId })
  } else {
    desk.run(id)
  }
}

/** Picks the first option of each question. */
function likelyAnswer({ id: messageId, question }: Message, audience = 'Our regulars') {
  const pick = (options: { id: string }[]) => options.slice(0, 1).map((option) => option.id)
  const answers = question?.questions?.map(({ id, type, options }) => ({
    questionId: id,
    selectedOptionIds: pick(options),
    attachmentIds: [],
    ...(type === 'text' ? { text: audience } : {}),
    ...(type === 'attach' && { skipped: true }),
  }))
  return { messageId, selectedOptionIds: pick(question?.options ?? []), attachmentIds: [], answers }
}
