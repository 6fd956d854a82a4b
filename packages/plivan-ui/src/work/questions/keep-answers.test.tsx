import { expect, test } from 'vitest'
import { userKey } from '../../core/storage/user-keys.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { EMPTY_ANSWER } from '../../core/store/question-walk.ts'
import { sessionOf } from '../../testing/records.ts'
import './keep-answers.ts'
import { NO_WALK } from './question-walk.ts'

test('a half-finished answer is still there after a restart, until it is sent', () => {
  const answers = { idea: { ...EMPTY_ANSWER, text: 'Gifts' } }
  const walks = { a: { questionId: 'q', answers, done: ['idea'] } }
  const key = userKey('ada', 'answers')
  localStorage.setItem(key, JSON.stringify(walks))
  usePlivan.setState({ session: sessionOf('ada'), sessionStatus: 'signed-in' })
  expect(usePlivan.getState().walks).toEqual(walks)

  const { setWalk } = usePlivan.getState()
  setWalk('b', walks.a)
  setWalk('a', NO_WALK)
  expect(JSON.parse(localStorage.getItem(key) ?? '')).toEqual({ b: walks.a })
})
