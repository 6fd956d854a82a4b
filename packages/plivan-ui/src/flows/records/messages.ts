import type { PageStep, StepOf } from './page-flow.ts'

/** New words for a message. A text message uses only the first paragraph. */
export interface TextPatch {
  title?: string
  body?: readonly string[]
  cta?: string
}

/** The steps with the changed message, or null when nothing in it changes. */
export function stepsWithText(steps: readonly PageStep[], index: number, patch: TextPatch) {
  const step = steps[index]
  if (step?.t !== 'email' && step?.t !== 'sms') return null
  const next = step.t === 'email' ? emailWith(step, patch) : smsWith(step, patch)
  return JSON.stringify(next) === JSON.stringify(step) ? null : steps.with(index, next)
}

/** The visible text of a message, for detecting changes. */
export const wordsOf = (step: PageStep) =>
  JSON.stringify([step.title, 'body' in step && step.body, 'cta' in step && step.cta])

const emailWith = (step: StepOf<'email'>, { title, body, cta }: TextPatch): PageStep => ({
  ...step,
  ...(title !== undefined && { title }),
  ...(body && { body: [...body] }),
  ...(cta !== undefined && { cta }),
})

const smsWith = (step: StepOf<'sms'>, { title, body }: TextPatch): PageStep => ({
  ...step,
  ...(title !== undefined && { title }),
  ...(body && { body: body[0] ?? '' }),
})

/** Splits a text into paragraphs at its blank lines. */
export const paragraphsOf = (text: string) =>
  text
    .replaceAll('\r\n', '\n')
    .split(/\n[^\S\n]*\n/)
    .map((paragraph) => paragraph.trim())
    .filter(Boolean)

const SUBJECT = /^\s*\**\s*subject\s*\**\s*:\s*\**(.*?)\**\s*$/i

/** Reads an email that the assistant wrote. Its first line may be the subject. */
export function draftOfAnswer(text: string) {
  const [first = '', ...rest] = text.replaceAll('\r\n', '\n').trim().split('\n')
  const subject = SUBJECT.exec(first)?.[1]?.trim()
  const body = subject === undefined ? [first, ...rest] : rest
  return { title: subject || null, body: paragraphsOf(body.join('\n')) }
}

/** Whether this is a phone number with its country code, such as "+4512345678". */
export const isE164 = (phone: string) => /^\+[1-9]\d{1,14}$/.test(phone)
