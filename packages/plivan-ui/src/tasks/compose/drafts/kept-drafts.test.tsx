import { expect, test } from 'vitest'
import { userKey } from '../../../core/storage/user-keys.ts'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { sessionOf, uploadOf } from '../../../testing/records.ts'
import { messageFiles } from './kept-drafts.ts'

test('after a restart, each chat still has the files of its unsent message', () => {
  const [logo, mug, lamp] = [uploadOf('logo'), uploadOf('mug'), uploadOf('lamp')]
  const key = userKey('ada', 'message-files')
  localStorage.setItem(key, JSON.stringify({ a: [logo], b: [mug] }))
  usePlivan.setState({ session: sessionOf('ada'), sessionStatus: 'signed-in' })

  const files = messageFiles('a')
  expect(files.uploadIds()).toEqual(['logo'])
  const kept = () => JSON.parse(localStorage.getItem(key) ?? '')
  files.adopt([lamp])
  expect(kept()).toEqual({ a: [logo, lamp], b: [mug] })
  // The message was sent.
  files.reset()
  expect(kept()).toEqual({ b: [mug] })
})
