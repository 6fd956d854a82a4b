import { expect, test } from 'vitest'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { cardOf, sessionOf } from '../../testing/records.ts'
import { answer, installServer } from '../../testing/stand-in-bridge.ts'
import { composedNow, startChat } from '../compose/start/start-chat.ts'
import { composeFiles, useComposeStore } from './compose-store.ts'
import { keepFirstAd, restoreFirstAd, wizardWaits } from './first-ad.ts'

const MUG = { slug: 'mug', name: 'Mug', imageUrl: null }

test('the ad that waits for a plan is there after every restart until it is sent', () => {
  usePlivan.setState({ session: sessionOf('ada'), sessionStatus: 'signed-in' })
  const { write, clear } = useComposeStore.getState()
  write('A video of my mug')
  composeFiles.addProduct(MUG)
  // The wizard's plan is from an earlier day.
  wizardWaits.write(true)
  keepFirstAd()
  expect(wizardWaits.read()).toBeNull()
  const restart = (kept = '') => {
    clear()
    composeFiles.reset()
    write(kept)
  }
  for (const kept of ['A video of my mug', '']) {
    restart(kept)
    restoreFirstAd()
    expect(useComposeStore.getState().words).toBe('A video of my mug')
    expect(composeFiles.store.getState().drafts).toMatchObject([{ name: 'Mug', status: 'done' }])
  }
})

test('the ad does not come back once it was sent', async () => {
  usePlivan.setState({ session: sessionOf('ada'), sessionStatus: 'signed-in' })
  installServer(() => answer(cardOf('chat')))
  useComposeStore.getState().write('A video of my mug')
  keepFirstAd()
  await startChat(composedNow(), 'home')
  restoreFirstAd()
  expect(useComposeStore.getState().words).toBe('')
})
