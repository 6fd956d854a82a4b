import type { Service } from '../module.ts'
import type { Step } from '../store/steps.ts'
import type { Change } from '../store/store.ts'
import type { Stored } from '../store/tables.ts'
import { openFlowBooks } from './flow-books.ts'
import { chapterAt, duesOf, entersAt } from './journey.ts'
import { letterOf } from './letters.ts'
import { SIGNED_UP } from './shop-events.ts'

/** The step that puts a due message among the mails. */
export const LETTER_STEP = 'flow-letter'

/** Takes somebody into the shop's list, and into the flows that start with that. */
export function signUp(
  { store }: Service,
  { id: organizationId }: Stored<'organizations'>,
  { email, phone }: { email: string; phone: string },
) {
  store.commit((change) => {
    const signup = { id: change.newId('signup'), organizationId, email, phone: phone || null }
    change.put('signups', signup)
    const from = entersAt({ id: signup.id, at: Date.parse(change.at) })
    for (const flow of store.all('flows')) {
      const chapter = chapterAt(flow, from)
      const isStarted = chapter?.live && chapter.triggerDef?.event === SIGNED_UP
      if (flow.organizationId !== organizationId || !isStarted) continue
      for (const { index, at } of duesOf(chapter, from)) {
        const subject = [signup.id, flow.id, index].join(' ')
        const dueAt = new Date(at).toISOString()
        change.put('steps', { id: `${LETTER_STEP} ${subject}`, kind: LETTER_STEP, subject, dueAt })
      }
    }
  })
}

/** Sends a message that is due, unless the person has left the flow or the flow is off by now. */
export function deliverLetter(service: Service, change: Change, { subject }: Step) {
  const { store } = service
  const [signupId = '', flowId = '', index] = subject.split(' ')
  const signup = store.get('signups', signupId)
  const flow = store.get('flows', flowId)
  const organization = flow && store.get('organizations', flow.organizationId)
  if (!signup || !organization) return
  const person = { ...signup, at: Date.parse(signup.createdAt) }
  const send = openFlowBooks(service, { organization })
    .journey(flow, person)
    .find(({ stepIndex }) => stepIndex === Number(index))
  const step = chapterAt(flow, person.at)?.steps[Number(index)]
  if (!send || (step?.t !== 'email' && step?.t !== 'sms')) return
  const letter = letterOf(step, send.toAddress, organization.name)
  change.put('mails', { id: change.newId('mail'), ...letter })
}
