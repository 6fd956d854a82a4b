import { expect, test, vi } from 'vitest'
import { createStore } from 'zustand'
import { getTransport } from '../../core/transport/transport.ts'
import { deferred } from '../../testing/deferred.ts'
import { answer, installServer } from '../../testing/stand-in-bridge.ts'
import { createEmailSteps } from './email-steps.ts'
import { initialState, type SignInState } from './sign-in-state.ts'

function stepsAt(state: Partial<SignInState>) {
  installServer(() => answer({ kind: 'company' }))
  const store = createStore<SignInState>(() => ({
    ...initialState({ windowKey: 'sign-in' }),
    email: 'ada@fern.example',
    ...state,
  }))
  return { store, steps: createEmailSteps(store), transport: getTransport().emailSignIn }
}

test('a password typed to log in does not become that of a new account', () => {
  const { store, steps } = stepsAt({ mode: 'login', step: 'email', password: 'of-somebody-else' })
  steps.switchMode('signup')
  expect(store.getState()).toMatchObject({ email: 'ada@fern.example', password: '' })
})

test('a late answer is ignored after going back', async () => {
  const { store, steps, transport } = stepsAt({ step: 'email' })
  const sent = deferred<{ email: string; expiresAt: string }>()
  const start = vi.spyOn(transport, 'start').mockReturnValue(sent.promise)
  const submitting = steps.submitEmail()
  await expect.poll(() => start).toHaveBeenCalled()
  store.setState({ step: 'name', busy: false })
  sent.resolve({ email: 'ada@fern.example', expiresAt: '' })
  await submitting
  expect(store.getState()).toMatchObject({ step: 'name', sentTo: null })
})

test.each([
  [true, 1],
  [false, 0],
])(
  'coming back from the mail signs in only if its link was opened: %s',
  async (linkOpened, signIns) => {
    const { steps, transport } = stepsAt({ step: 'check' })
    vi.spyOn(transport, 'status').mockResolvedValue({ linkOpened })
    const complete = vi.spyOn(transport, 'complete')
    await steps.lookForLink()
    expect(complete).toHaveBeenCalledTimes(signIns)
  },
)
