import { z } from 'zod'
import { create } from 'zustand'
import { onUserLeft } from '../../core/sign-out.ts'
import { keepUnsent } from '../../core/storage/keep-unsent.ts'

/** The unsent question, which is kept when the dock closes. */
export const useTypedQuestion = create(() => ({ text: '' }))
onUserLeft(() => useTypedQuestion.setState({ text: '' }))
keepUnsent(useTypedQuestion, {
  name: 'assistant-question',
  schema: z.string(),
  written: ({ text }) => (text.trim() ? text : null),
  putBack: (text) => ({ text }),
})
