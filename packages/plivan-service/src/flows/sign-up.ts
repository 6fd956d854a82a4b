import type { Service } from '../module.ts'
import type { Step } from '../store/steps.ts'
import type { Change } from '../store/store.ts'
import type { Stored } from '../store/tables.ts'
import { openFlowBooks } from './flow-books.ts'
import { comeBack } from './flow-people.ts'
import { messageTimes, sendId } from './journey.ts'
import { letterOf } from './letters.ts'
import { SIGNED_UP } from './shop-events.ts'
import { chapterAt } from './stored-flow.ts'

/** The step that puts a due message among the mails. */
export const LETTER_STEP = 'flow-letter'

/** Takes somebody into the shop's list, and looks when the flows that start with that may write. */
export function signUp(
  { store }: Service,
  { id: organizationId }: Stored<'organizations'>,
  { email, phone }: { email: string; phone: string },
) {
  store.commit((change) => {
    const signup = { id: change.newId('signup'), organizationId, email, phone: phone || null }
    change.put('signups', signup)
    // Whoever asks for letters again wants them again.
    for (const address of [email, phone]) comeBack(store, change, organizationId, address)
    const person = { id: signup.id, at: Date.parse(change.at) }
    for (const flow of store.all('flows')) {
      const chapter = chapterAt(flow, person.at)
      const isStarted = chapter?.live && chapter.triggerDef?.event === SIGNED_UP
      if (flow.organizationId !== organizationId || !isStarted) continue
      for (const { index, at } of messageTimes(chapter, person)) {
        const id = sendId(flow, index, person)
        // A part of a millisecond too early, the message would not be out yet.
        const dueAt = new Date(Math.ceil(at)).toISOString()
        change.put('steps', { id, kind: LETTER_STEP, subject: `${organizationId} ${id}`, dueAt })
      }
    }
  })
}

/** Puts a message that was due among the mails, if it went out. */
export function deliverLetter(service: Service, change: Change, { subject }: Step) {
  const [organizationId = '', id = ''] = subject.split(' ')
  const organization = service.store.get('organizations', organizationId)
  const sent = organization && openFlowBooks(service, { organization }).sent(id)
  if (!sent) return
  const letter = letterOf(service, sent.step, sent.send.toAddress, organization)
  change.put('mails', { id: change.newId('mail'), ...letter })
}
