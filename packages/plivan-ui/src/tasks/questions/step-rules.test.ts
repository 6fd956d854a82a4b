import type { QuestionItem } from '@plivan/contract/records/message.ts'
import { expect, test } from 'vitest'
import { EMPTY_ANSWER } from '../../core/store/question-walk.ts'
import { canContinue } from './step-rules.ts'

const step: QuestionItem = {
  id: 'photo',
  type: 'attach',
  text: 'Do you have a photo?',
  options: [],
  allowFreeText: true,
  multiSelect: false,
  required: false,
}

test.each([
  ['its file', 'done', '', true],
  ['a file on its way', 'uploading', '', false],
  ['a file that did not arrive', 'error', '', false],
  ['such a file, and words', 'error', 'None yet', true],
] as const)(
  'whether a step that asks for a file can continue with %s',
  (_, status, text, isEnough) => {
    const held = { draft: { ...EMPTY_ANSWER, text }, zone: [{ status }], files: 0 }
    expect(canContinue(step, held)).toBe(isEnough)
  },
)
