import { expect, test } from 'vitest'
import { userKey } from '../../../core/storage/user-keys.ts'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { sessionOf, uploadOf } from '../../../testing/records.ts'
import { answerFiles, messageFiles } from './kept-drafts.ts'

test.each([
  ['message-files', messageFiles],
  ['answer-files', answerFiles],
])('after a restart, each chat still has its unsent %s', (name, filesOf) => {
  const [logo, mug, lamp] = [uploadOf('logo'), uploadOf('mug'), uploadOf('lamp')]
  const key = userKey('ada', name)
  localStorage.setItem(key, JSON.stringify({ a: [logo], b: [mug] }))
  usePlivan.setState({ session: sessionOf('ada'), sessionStatus: 'signed-in' })

  const files = filesOf('a')
  expect(files.uploadIds()).toEqual(['logo'])
  const kept = () => JSON.parse(localStorage.getItem(key) ?? '')
  files.adopt([lamp])
  expect(kept()).toEqual({ a: [logo, lamp], b: [mug] })
  // The message or the answer was sent.
  files.reset()
  expect(kept()).toEqual({ b: [mug] })
})
