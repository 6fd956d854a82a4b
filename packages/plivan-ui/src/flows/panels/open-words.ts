import {
  FLOW_STEP_BODY_MAX,
  FLOW_STEP_CTA_MAX,
  FLOW_STEP_PARAGRAPH_MAX,
  FLOW_STEP_TITLE_MAX,
} from '@plivan/contract/records/flow.ts'
import { NOTHING } from '../../core/actions/action-result.ts'
import { createUnsent } from '../../core/storage/unsent.ts'
import { notify } from '../../kit/layers/notify.tsx'
import { retargeting } from '../entry/retargeting.ts'
import type { FlowResult } from '../flow-result.ts'
import { notifyResult } from '../notify.tsx'
import { paragraphsOf, stepsWithText, wordsOf } from '../records/messages.ts'
import type { PageFlow, StepOf } from '../records/page-flow.ts'
import { templateOf } from '../records/templates.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'

type Message = StepOf<'email'> | StepOf<'sms'>

/** A message as typed into the fields. A text message has neither subject nor button. */
export interface TypedWords {
  subject: string
  text: string
  button: string
}

interface OpenWords extends TypedWords {
  /** The stored words that the typed ones will replace. */
  from: string
}
type OpenEditors = Readonly<Record<string, OpenWords>>

/** The text in a flow's open editors, by step. It is kept while another step is open. */
const useOpen = createUnsent<OpenEditors>({})

/**
 * The key does not depend on the stored words, so a colleague's change does not discard typed text.
 */
export const messageKey = (flow: PageFlow, index: number, { t }: Message) =>
  JSON.stringify([templateOf(flow), index, t])

/** The typed text of a message, undefined while its editor is closed, and the actions on it. */
export function useOpenWords(flow: PageFlow, index: number, step: Message) {
  const [open, change] = useOpen(templateOf(flow))
  const key = messageKey(flow, index, step)
  return {
    typed: open[key],
    type: (words: TypedWords) =>
      change((before) => {
        const from = before[key]?.from ?? wordsOf(step)
        return { ...before, [key]: { ...words, from } }
      }),
    close: () => change((before) => without(before, key)),
    /** Stores the typed text and closes the editor. */
    save: () => store({ flow, index, step }, open, change),
  }
}

/** Stores the text in all open editors of a flow. Returns false if some of it cannot be stored. */
export function useSaveOpenWords(flow: PageFlow | undefined) {
  const [open, change] = useOpen(flow ? templateOf(flow) : '')

  return async function saveAll() {
    for (const [index, step] of flow?.steps.entries() ?? []) {
      if (!flow || (step.t !== 'email' && step.t !== 'sms')) continue
      const typed = open[messageKey(flow, index, step)]
      if (typed && !writtenOf(step, typed).isWhole) {
        retargeting().selectStep(flow.id, index)
        notify(RETARGETING_COPY.flow.finishWords, 'info')
        return false
      }
      // oxlint-disable-next-line no-await-in-loop -- the first one that cannot be stored ends it
      const result = await store({ flow, index, step }, open, change)
      if (!result.ok && result.why !== 'nothing') {
        notifyResult(result, 'flow_words')
        return false
      }
    }
    return true
  }
}

async function store(
  { flow, index, step }: { flow: PageFlow; index: number; step: Message },
  open: OpenEditors,
  change: (next: (before: OpenEditors) => OpenEditors) => void,
): Promise<FlowResult> {
  const key = messageKey(flow, index, step)
  const typed = open[key]
  if (!typed) return NOTHING
  const { words } = writtenOf(step, typed)
  const result = await retargeting().setStepText(flow.id, index, words, typed.from)
  if (result.ok || result.why === 'nothing') {
    const [stored = step] = stepsWithText([step], 0, words) ?? []
    change((before) => {
      const now = before[key]
      // The operator has continued typing in the meantime.
      return now && now !== typed
        ? { ...before, [key]: { ...now, from: wordsOf(stored) } }
        : without(before, key)
    })
  }
  return result
}

const writtenOf = ({ t }: Message, typed: TypedWords) =>
  t === 'email' ? emailOf(typed) : textOf(typed)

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
