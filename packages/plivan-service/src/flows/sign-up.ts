import type { Service } from '../module.ts'
import type { Step } from '../store/steps.ts'
import type { Change } from '../store/store.ts'
import type { Stored } from '../store/tables.ts'
import { openFlowBooks } from './flow-books.ts'
import { resubscribe } from './flow-people.ts'
import { messageTimes, sendId } from './journey.ts'
import { letterOf } from './letters.ts'
import { SIGNED_UP } from './shop-events.ts'
import { chapterAt } from './stored-flow.ts'

/** The kind of step that delivers a due message. */
export const LETTER_STEP = 'flow-letter'

/**
 * Adds a person to the shop's list and schedules the messages of the flows that start with a
 * sign-up.
 */
export function signUp(
  { store }: Service,
  { id: organizationId }: Stored<'organizations'>,
  { email, phone }: { email: string; phone: string },
) {
  store.commit((change) => {
    const signup = { id: change.newId('signup'), organizationId, email, phone: phone || null }
    change.put('signups', signup)
    // Signing up again cancels an earlier unsubscription.
    for (const address of [email, phone]) resubscribe(store, change, organizationId, address)
    const person = { id: signup.id, at: Date.parse(change.at) }
    for (const flow of store.all('flows')) {
      const chapter = chapterAt(flow, person.at)
      const isStarted = chapter?.live && chapter.triggerDef?.event === SIGNED_UP
      if (flow.organizationId !== organizationId || !isStarted) continue
      for (const { index, at } of messageTimes(chapter, person)) {
        const id = sendId(flow, index, person)
        // Rounded up, because a message that is delivered a fraction of a millisecond early does
        // not count as sent yet.
        const dueAt = new Date(Math.ceil(at)).toISOString()
        change.put('steps', { id, kind: LETTER_STEP, subject: `${organizationId} ${id}`, dueAt })
      }
    }
  })
}

/** Delivers a due message, unless its flow has withheld it. */
export function deliverLetter(service: Service, change: Change, { subject }: Step) {
  const [organizationId = '', id = ''] = subject.split(' ')
  const organization = service.store.get('organizations', organizationId)
  const sent = organization && openFlowBooks(service, { organization }).sent(id)
  if (!sent) return
  const letter = letterOf(service, sent.step, sent.send.toAddress, organization)
  change.put('mails', { id: change.newId('mail'), ...letter })
}
