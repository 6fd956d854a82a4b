import { expect, test, vi } from 'vitest'
import { analyticsConfigFromEnv } from '../../core/analytics-config.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { sessionOf } from '../../testing/records.ts'
import { startReplay } from './recording.ts'

const ANSWER = { token: 't', userUUID: 'u', sessionID: '1', projectID: '1', delay: 0 }
const SETTINGS = { REPLAY_PROJECT_KEY: 'key', REPLAY_INGEST_POINT: `${location.origin}/ingest` }

const signIn = (id: string) =>
  usePlivan.setState({ session: sessionOf(id), sessionStatus: 'signed-in' })
const signOut = () => usePlivan.setState({ session: null, sessionStatus: 'signed-out' })

test('each recording shows one person, even when the service answers late', async () => {
  const people: string[] = []
  let answer = () => {}
  vi.spyOn(window, 'fetch').mockImplementation((_url, init) => {
    if (typeof init?.body === 'string') people.push(JSON.parse(init.body).userID)
    return new Promise((resolve) => {
      answer = () => resolve(Response.json(ANSWER))
    })
  })
  signIn('ada')
  const stop = startReplay(analyticsConfigFromEnv(SETTINGS, { client: 'desktop', version: '' }))
  await expect.poll(() => people).toHaveLength(1)
  signOut()
  answer()
  signIn('ben')
  await expect.poll(() => people).toEqual(['ada', 'ben'])
  answer()
  signIn('cleo')
  await expect.poll(() => people).toEqual(['ada', 'ben', 'cleo'])
  stop()
})
