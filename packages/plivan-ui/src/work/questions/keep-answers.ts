import { z } from 'zod'
import { keepUnsent } from '../../core/storage/keep-unsent.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'

const StepAnswerSchema = z.object({
  optionIds: z.array(z.string()),
  text: z.string(),
  uploadIds: z.array(z.string()),
  skipped: z.boolean(),
})
const WalkSchema = z.object({
  questionId: z.string(),
  answers: z.record(z.string(), StepAnswerSchema),
  done: z.array(z.string()),
})

keepUnsent(
  {
    getState: usePlivan.getState,
    setState: usePlivan.setState,
    // Only reports changed answers, since the store changes with every server event.
    subscribe: (listener) =>
      usePlivan.subscribe((state, before) => {
        if (state.walks !== before.walks) listener(state)
      }),
  },
  {
    name: 'answers',
    schema: z.record(z.string(), WalkSchema),
    written: ({ walks }) => (Object.keys(walks).length > 0 ? walks : null),
    putBack: (walks) => ({ walks }),
  },
)
