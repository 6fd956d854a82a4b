import type { Mail } from '../mail/mail.ts'
import type { Service } from '../module.ts'
import type { Stored } from '../store/tables.ts'
import type { Message } from './journey.ts'
import { unsubscribePath } from './unsubscribe-page.ts'

/** Converts a flow's message to the mail that the person receives. */
export function letterOf(
  service: Service,
  step: Message,
  to: string,
  { id, name }: Pick<Stored<'organizations'>, 'id' | 'name'>,
): Omit<Mail, 'id'> {
  const { body = [] } = step
  const path = unsubscribePath(service, id, to)
  if (step.t === 'sms') {
    const text = `${name}: ${body[0] ?? ''}`
    const leave = { label: 'Answer STOP', path }
    return { to, subject: 'Text message', text, code: null, link: null, leave }
  }
  const link = step.cta ? { label: step.cta, path: '/shop' } : null
  const leave = { label: 'Unsubscribe', path }
  return { to, subject: step.title, text: body.join('\n\n'), code: null, link, leave }
}
