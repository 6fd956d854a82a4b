import type { StoredFlow, UpdateFlow } from '@plivan/contract/records/flow.ts'
import { MemoryRouter } from 'react-router'
import { beforeEach, expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { Dialog, DialogContent, DialogTitle } from '../../kit/layers/dialog.tsx'
import { deferred } from '../../testing/deferred.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { FlowView } from '../page/flow-view.tsx'
import { useRetargeting } from '../use-retargeting.ts'
import { FlowSide } from './flow-side.tsx'
import { PickerBody } from './picker-body.tsx'

const FLOW: Omit<StoredFlow, 'ads'> = {
  id: 'f',
  template: null,
  name: 'Mine',
  trigger: 'Signed up',
  channels: ['email', 'sms'],
  status: 'draft',
  why: '',
  triggerDef: { projectId: 'p', event: 'signed_up' },
  steps: [
    { t: 'trigger', title: 'Signed up' },
    { t: 'wait', title: 'Wait 2 hours', n: 2, unit: 'hours' },
    { t: 'email', title: 'Hello', body: ['One', 'Two'], cta: '' },
    { t: 'sms', title: 'Text', body: ['Hi'] },
  ],
}

let flow: typeof FLOW
let written: unknown[]
let refuses: boolean
/** Delays the response to a write. */
let waits: Promise<void> | undefined

beforeEach(() => {
  flow = FLOW
  written = []
  refuses = false
  waits = undefined
  installServer((request, body) => {
    if (request === 'GET /api/flows') return answer({ flows: [flow] })
    if (request === 'GET /api/organization') return answer({ id: 'o', name: 'Fern', logoUrl: null })
    if (request === 'POST /api/assistant/ask') return answer({ text: 'Subject: New\n\nWords' })
    if (!request.startsWith('PATCH')) return refusal(404, 'NOT_FOUND')
    written.push(body)
    if (refuses) return refusal(409, 'CONFLICT', 'Not now')
    flow = { ...flow, ...(body as UpdateFlow) } as typeof FLOW
    const stored = answer(flow)
    return waits?.then(() => stored) ?? stored
  })
})

function Step({ index }: { index: number }) {
  const found = useRetargeting().flow('f')
  return found ? <FlowSide flow={found} selected={index} /> : null
}

function Whole() {
  const found = useRetargeting().flow('f')
  return found ? <FlowView flow={found} /> : null
}

const show = (index: number) =>
  render(
    <MemoryRouter>
      <Step index={index} />
    </MemoryRouter>,
  )

test('an empty wait becomes 1, and an unchanged one is not written again', async () => {
  await show(1)
  const amount = page.getByLabelText('How long')
  await amount.fill('2')
  await amount.fill('2.0')
  // Leaving the field with the same amount writes nothing.
  await page.getByText('The next step follows').click()
  expect(written).toEqual([])
  await amount.fill('')
  await page.getByText('The next step follows').click()
  await expect.element(amount).toHaveValue('1')
  await expect
    .poll(() => written)
    .toMatchObject([{ steps: [{}, { title: 'Wait 1 hour', n: 1 }, {}, {}] }])
})

test('amount and unit of a wait are written together', async () => {
  await show(1)
  const amount = page.getByLabelText('How long')
  const unit = page.getByLabelText('Unit')
  await amount.fill('3')
  await unit.click()
  await page.getByRole('option', { name: 'days' }).click()
  await expect.element(page.getByText('follows after 3 days')).toBeVisible()
  expect(written).toMatchObject([{ steps: [{}, { n: 3, unit: 'days' }, {}, {}] }])

  // With the keyboard, the wait is written once both fields have lost the focus.
  await amount.fill('4')
  await userEvent.keyboard('{Tab}')
  await expect.element(unit).toHaveFocus()
  expect(written).toHaveLength(1)
  await userEvent.keyboard('{Tab}')
  await expect.element(page.getByText('follows after 4 days')).toBeVisible()
})

test('turning a flow on stores the words in its open editors first', async () => {
  await render(
    <MemoryRouter>
      <Whole />
    </MemoryRouter>,
  )
  const turnOn = page.getByRole('button', { name: 'Turn on' })
  await page.getByRole('button', { name: /^Email/ }).click()
  await page.getByRole('button', { name: 'Edit' }).click()
  await page.getByLabelText('Subject').fill(' ')
  await page.getByRole('button', { name: /^Wait/ }).click()
  await turnOn.click()
  // The text that cannot be stored yet is shown, and the flow stays off.
  await expect.element(page.getByLabelText('Subject')).toHaveValue(' ')
  expect(written).toEqual([])
  await page.getByLabelText('Subject').fill('Better')
  await turnOn.click()
  await expect.poll(() => written).toHaveLength(2)
  expect(written).toMatchObject([{ steps: [{}, {}, { title: 'Better' }, {}] }, { status: 'live' }])
})

test('a refused email stays in its editor, and a rewritten one is used only after a press', async () => {
  await show(2)
  await page.getByRole('button', { name: 'Rewrite' }).click()
  await page.getByRole('radio', { name: 'Yours' }).click()
  await expect.element(page.getByRole('article')).toHaveTextContent('Hello')
  await page.getByRole('radio', { name: 'Rewritten' }).click()
  await page.getByRole('button', { name: 'Use this text' }).click()
  const text = page.getByLabelText('Text', { exact: true })
  await expect.element(text).toHaveValue('Words')
  const save = page.getByRole('button', { name: 'Save' })
  await text.fill(' \n\n ')
  await expect.element(save).toBeDisabled()
  await text.fill('a'.repeat(2001))
  await expect.element(page.getByRole('alert')).toHaveTextContent('Too long')
  await text.fill('Kept')
  refuses = true
  await save.click()
  await expect.element(save).toBeEnabled()
  await expect.element(text).toHaveValue('Kept')
  refuses = false
  await save.click()
  await expect.element(page.getByRole('article')).toHaveTextContent('Kept')
  expect(written).toHaveLength(2)
})

test('a half-written message is there again after a look at another step', async () => {
  const side = await show(2)
  const look = (index: number) =>
    side.rerender(
      <MemoryRouter>
        <Step index={index} />
      </MemoryRouter>,
    )
  await page.getByRole('button', { name: 'Edit' }).click()
  await page.getByLabelText('Subject').fill('Half a sub')
  await look(3)
  await page.getByRole('button', { name: 'Edit' }).click()
  await page.getByLabelText('Text', { exact: true }).fill('Half a text')
  await look(2)
  await expect.element(page.getByLabelText('Subject')).toHaveValue('Half a sub')
  await page.getByRole('button', { name: 'Cancel' }).click()
  await expect.element(page.getByRole('article')).toHaveTextContent('Hello')
  await look(3)
  await expect.element(page.getByLabelText('Text', { exact: true })).toHaveValue('Half a text')
})

test('a message that a colleague has changed meanwhile is not replaced', async () => {
  await show(2)
  await page.getByRole('button', { name: 'Edit' }).click()
  await page.getByLabelText('Subject').fill('Mine')
  flow = { ...FLOW, steps: FLOW.steps.with(2, { t: 'email', title: 'Theirs', body: ['One'] }) }
  await page.getByRole('button', { name: 'Save' }).click()
  await expect.element(page.getByRole('button', { name: 'Save' })).toBeEnabled()
  await expect.element(page.getByLabelText('Subject')).toHaveValue('Mine')
  expect(written).toEqual([])
  await page.getByRole('button', { name: 'Cancel' }).click()
  await expect.element(page.getByRole('article')).toHaveTextContent('Theirs')
})

test('what is typed while a message is being stored stays, and can be stored too', async () => {
  await show(2)
  await page.getByRole('button', { name: 'Edit' }).click()
  const subject = page.getByLabelText('Subject')
  await subject.fill('First')
  const stored = deferred<void>()
  waits = stored.promise
  await page.getByRole('button', { name: 'Save' }).click()
  await expect.poll(() => written).toHaveLength(1)
  await subject.fill('First and more')
  stored.resolve()
  await expect.element(page.getByRole('button', { name: 'Save' })).toBeEnabled()
  await page.getByRole('button', { name: 'Save' }).click()
  await expect.element(page.getByRole('article')).toHaveTextContent('First and more')
})

test('a daily budget that Meta would refuse is reported and not written', async () => {
  flow = { ...FLOW, channels: ['ads'], steps: [{ t: 'budget', title: '$5 a day' }] }
  await show(0)
  const amount = page.getByLabelText('A day')
  for (const [typed, problem] of [
    ['0.50', 'At least $1'],
    ['7,50', 'Write an amount'],
    ['99999999', '$10,000'],
  ] as const) {
    // oxlint-disable-next-line no-await-in-loop -- one after another
    await amount.fill(typed)
    await userEvent.keyboard('{Enter}')
    await expect.element(page.getByRole('alert')).toHaveTextContent(problem)
  }
  expect(written).toEqual([])
  await amount.fill('7.50')
  await userEvent.keyboard('{Enter}')
  await expect.poll(() => written).toEqual([{ ads: { dailyBudget: 7.5 } }])
})

test('the length of a text message counts the shop’s name', async () => {
  await show(3)
  await expect.element(page.getByText('8 characters · 1 message')).toBeVisible()
  await page.getByRole('button', { name: 'Edit' }).click()
  await page.getByLabelText('Text', { exact: true }).fill('a'.repeat(155))
  await expect.element(page.getByText('161 characters · 2 messages')).toBeVisible()
})

test('Enter in the event search picks no result of the previous search', async () => {
  const late = deferred<ReturnType<typeof answer>>()
  const found = (name: string) => answer({ events: [{ name }], total: 1, days: 30 })
  installServer((request) => {
    if (request === 'GET /api/panel/projects') {
      return answer({ projects: [{ id: 'p', name: 'Fern' }] })
    }
    if (!request.startsWith('GET /api/panel/events')) return refusal(404, 'NOT_FOUND')
    return request.includes('signed') ? late.promise : found('purchase')
  })
  const picked: string[] = []
  await render(
    <Dialog open>
      <DialogContent>
        <DialogTitle>Events</DialogTitle>
        <PickerBody lock={false} onPick={({ event }) => picked.push(event)} />
      </DialogContent>
    </Dialog>,
  )
  await expect.element(page.getByRole('button', { name: 'purchase' })).toBeVisible()
  await page.getByRole('textbox').fill('signed')
  await userEvent.keyboard('{Enter}')
  late.resolve(found('signed_up'))
  await expect.element(page.getByRole('button', { name: 'signed_up' })).toBeVisible()
  await userEvent.keyboard('{Enter}')
  expect(picked).toEqual(['signed_up'])
})
