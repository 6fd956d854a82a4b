import type { FlowStep } from '@plivan/contract/records/flow.ts'
import type { Mail } from '../mail/mail.ts'

type Message = Extract<FlowStep, { t: 'email' | 'sms' }>

/** A message of a flow among the mails of the service, as the person gets it. */
export function letterOf(step: Message, to: string, shop: string): Omit<Mail, 'id'> {
  const { body = [] } = step
  if (step.t === 'sms') {
    const text = `${shop}: ${body[0] ?? ''}`
    return { to, subject: 'Text message', text, code: null, link: null }
  }
  const link = step.cta ? { label: step.cta, path: '/shop' } : null
  return { to, subject: step.title, text: body.join('\n\n'), code: null, link }
}
