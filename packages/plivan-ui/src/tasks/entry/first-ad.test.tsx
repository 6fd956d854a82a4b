import { expect, test } from 'vitest'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { sessionOf } from '../../testing/records.ts'
import { composeFiles, useComposeStore } from './compose-store.ts'
import { keepFirstAd, restoreFirstAd } from './first-ad.ts'

const MUG = { slug: 'mug', name: 'Mug', imageUrl: null }

test('the ad that waits for a plan is there after a restart, once', () => {
  usePlivan.setState({ session: sessionOf('ada'), sessionStatus: 'signed-in' })
  const { write, clear } = useComposeStore.getState()
  write('A video of my mug')
  composeFiles.addProduct(MUG)
  keepFirstAd()
  const restart = () => {
    clear()
    composeFiles.reset()
  }
  restart()
  restoreFirstAd()
  expect(useComposeStore.getState().words).toBe('A video of my mug')
  expect(composeFiles.store.getState().drafts).toMatchObject([{ name: 'Mug', status: 'done' }])
  restart()
  restoreFirstAd()
  expect(useComposeStore.getState().words).toBe('')
})
