import { expect, test } from 'vitest'
import { userKey } from '../../core/storage/user-keys.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { cardOf, sessionOf, uploadOf } from '../../testing/records.ts'
import { answer, installServer } from '../../testing/stand-in-bridge.ts'
import { composedNow, startChat } from '../compose/start/start-chat.ts'
import { composeFiles, useComposeStore } from './compose-store.ts'
import { keepFirstAd, restoreFirstAd, wizardWaits } from './first-ad.ts'

const MUG = { slug: 'mug', name: 'Mug', imageUrl: null }

// This test must come first: unsent content is restored only in the first session of a window.
test('an unsent request is restored with its photos and products at the next start', () => {
  const upload = uploadOf('lamp.png')
  const files = [{ upload, role: 'other', roleText: 'Our packaging', source: null }]
  const unsent = { words: 'A video of these', products: [MUG], files }
  const key = userKey('ada', 'unsent-ad')
  localStorage.setItem(userKey('ada', 'new-chat'), JSON.stringify(unsent.words))
  localStorage.setItem(key, JSON.stringify(unsent))
  usePlivan.setState({ session: sessionOf('ada'), sessionStatus: 'signed-in' })
  expect(composeFiles.store.getState().drafts).toMatchObject([
    { name: 'Mug', status: 'done' },
    { name: 'lamp.png', status: 'done', role: 'other', roleText: 'Our packaging', upload },
  ])

  const kept = () => JSON.parse(localStorage.getItem(key) ?? 'null')
  const { write, editFrom } = useComposeStore.getState()
  write('A short video of these')
  expect(kept()).toEqual({ ...unsent, words: 'A short video of these' })
  editFrom({ assetId: 'a', version: 1, name: 'Evening', media: 'video', pictureUrl: null })
  expect(kept()).toBeNull()
})

test('a request that waits until the operator has a plan survives every restart', () => {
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

test('a request is not restored once it was sent', async () => {
  usePlivan.setState({ session: sessionOf('ada'), sessionStatus: 'signed-in' })
  installServer(() => answer(cardOf('chat')))
  useComposeStore.getState().write('A video of my mug')
  keepFirstAd()
  await startChat(composedNow(), 'home')
  restoreFirstAd()
  expect(useComposeStore.getState().words).toBe('')
})
