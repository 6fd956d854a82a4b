import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { useRetargetingData } from './retargeting.ts'

const flowNamed = (id: string) => ({
  id,
  name: id,
  trigger: 'Signed up',
  channels: ['email'],
  status: 'live',
  why: '',
  triggerDef: { projectId: 'p', event: 'signed_up' },
  steps: [{ t: 'email', title: 'Hello', body: ['Hi'] }],
})

test('returning to the window loads the data once, however many components show it', async () => {
  let asked: string[] = []
  installServer((request) => {
    asked.push(request)
    return request === 'GET /api/flows'
      ? answer({ flows: ['a', 'b', 'c'].map(flowNamed) })
      : refusal(404, 'NOT_FOUND')
  })
  /**
   * Waits for the last requests, which depend on earlier responses, and then until no more requests
   * are sent.
   */
  async function settled() {
    await expect.poll(() => asked).toContain('GET /api/flows/c/sends')
    await expect.poll(() => asked.join(' ')).toContain('GET /api/panel/people-count')
    let known: number
    do {
      known = asked.length
      await new Promise((done) => setTimeout(done, 200))
    } while (asked.length > known)
  }
  const Row = () => <li>{useRetargetingData().flows.filter(({ id }) => id.length === 1).length}</li>
  await render(
    <ul>
      <Row />
      <Row />
      <Row />
      <Row />
    </ul>,
  )
  await expect.element(page.getByRole('listitem').last()).toHaveTextContent('3')
  await settled()

  asked = []
  dispatchEvent(new Event('focus'))
  await settled()
  expect(asked.filter((request, at) => asked.indexOf(request) !== at)).toEqual([])
  expect(asked.length).toBeLessThan(15)
})
