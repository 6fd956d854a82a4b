import {
  FLOW_STEP_BODY_MAX,
  FLOW_STEP_CTA_MAX,
  FLOW_STEP_PARAGRAPH_MAX,
  FLOW_STEP_TITLE_MAX,
} from '@plivan/contract/records/flow.ts'
import { createUnsent } from '../../core/storage/unsent.ts'
import { notify } from '../../kit/layers/notify.tsx'
import { retargeting } from '../entry/retargeting.ts'
import { notifyResult } from '../notify.tsx'
import { paragraphsOf } from '../records/messages.ts'
import type { PageFlow, PageStep, StepOf } from '../records/page-flow.ts'
import { templateOf } from '../records/templates.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'

type Message = StepOf<'email'> | StepOf<'sms'>

/** A message as it stands in the fields. A text message has neither subject nor button. */
export interface TypedWords {
  subject: string
  text: string
  button: string
}

/** What stands in a flow's open editors, by step, also while another step is looked at. */
const useOpen = createUnsent<Readonly<Record<string, TypedWords>>>({})

/** Stays the same when a colleague changes the stored words, so that nobody loses what they type. */
export const messageKey = (flow: PageFlow, index: number, { t }: Message) =>
  JSON.stringify([templateOf(flow), index, t])

/** What is typed of one message, if its editor is open, and the way to change or close it. */
export function useOpenWords(flow: PageFlow, index: number, step: Message) {
  const [open, change] = useOpen(templateOf(flow))
  const key = messageKey(flow, index, step)
  return {
    typed: open[key],
    type: (words: TypedWords) => change((before) => ({ ...before, [key]: words })),
    close: () => change((before) => without(before, key)),
  }
}

/** Stores what stands in a flow's open editors. False when some of it cannot be stored yet. */
export function useSaveOpenWords(flow: PageFlow | undefined) {
  const [open, change] = useOpen(flow ? templateOf(flow) : '')

  async function save(of: PageFlow, index: number, step: PageStep) {
    if (step.t !== 'email' && step.t !== 'sms') return true
    const key = messageKey(of, index, step)
    const typed = open[key]
    if (!typed) return true
    const { words, isWhole } = step.t === 'email' ? emailOf(typed) : textOf(typed)
    if (!isWhole) {
      retargeting().selectStep(of.id, index)
      notify(RETARGETING_COPY.flow.finishWords, 'info')
      return false
    }
    const result = await retargeting().setStepText(of.id, index, words)
    if (!result.ok && result.why !== 'nothing') {
      notifyResult(result, 'flow_words')
      return false
    }
    change((before) => without(before, key))
    return true
  }

  return async function saveAll() {
    for (const [index, step] of flow?.steps.entries() ?? []) {
      // oxlint-disable-next-line no-await-in-loop -- the first one that cannot be stored ends it
      if (flow && !(await save(flow, index, step))) return false
    }
    return true
  }
}

const without = <Value>(record: Readonly<Record<string, Value>>, key: string) =>
  Object.fromEntries(Object.entries(record).filter(([other]) => other !== key))

export function emailOf({ subject, text, button }: TypedWords) {
  const words = { title: subject.trim(), body: paragraphsOf(text), cta: button.trim() }
  const isTooLong =
    words.body.join('').length > FLOW_STEP_BODY_MAX ||
    words.body.some((paragraph) => paragraph.length > FLOW_STEP_PARAGRAPH_MAX)
  const isWhole =
    words.title !== '' &&
    words.title.length <= FLOW_STEP_TITLE_MAX &&
    words.cta.length <= FLOW_STEP_CTA_MAX &&
    words.body.length > 0 &&
    !isTooLong
  return { words, isTooLong, isWhole }
}

export function textOf({ text }: Pick<TypedWords, 'text'>) {
  const trimmed = text.trim()
  const isTooLong = trimmed.length > FLOW_STEP_PARAGRAPH_MAX
  return { words: { body: [trimmed] }, isTooLong, isWhole: trimmed !== '' && !isTooLong }
}
