import type { PlivanResponse } from '@plivan/contract/bridge.ts'
import { ScriptsRequestSchema } from '@plivan/contract/records/creative.ts'
import type { Product } from '@plivan/contract/records/product.ts'
import axe from 'axe-core'
import { MemoryRouter, Route, Routes } from 'react-router'
import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { creditsAdapter } from '../account/entry/credits.ts'
import { resetLocalState } from '../core/sign-out.ts'
import { usePlivan } from '../core/store/plivan-store.ts'
import { leaveReload } from '../frame/reloaded-address.ts'
import { useUiStore } from '../frame/ui-store.ts'
import { wizardWaits } from '../tasks/entry/first-ad.ts'
import { deferred } from '../testing/deferred.ts'
import { cardOf, sessionOf } from '../testing/records.ts'
import { answer, installServer, refusal } from '../testing/stand-in-bridge.ts'
import { serializeWizard } from './memory/saved-plan.ts'
import type { CreativeDraft } from './plan/draft.ts'
import { PlivanPage } from './plivan-page.tsx'
import { createDraft, withNotes, withTheme } from './scripts/change-draft.ts'
import { EMPTY_SCRIPT_STATE } from './scripts/script-state.ts'
import { initial } from './state/wizard-state.ts'
import { usePlivanWizard } from './state/wizard-store.ts'

const MUG = { slug: 'mug', name: 'Mug', imageUrl: null, industry: 'kitchen' }
const PHOTO = 'https://media.example/pan.jpg'
const PAN = { ...MUG, slug: 'pan', name: 'Pan' }

function scriptsFor(body: unknown) {
  const { formats } = ScriptsRequestSchema.parse(body)
  return formats.map((format, at) => ({
    format,
    angle: '',
    hook: `Opening ${at + 1}`,
    body: 'Body',
    callToAction: 'Buy',
  }))
}

interface Shop {
  products?: Product[]
  balance?: number
  /** Answers that replace the server's usual ones, by request. */
  answers?: Readonly<Record<string, (body: unknown) => PlivanResponse | Promise<PlivanResponse>>>
}

/** Shows the page for a shop. `asked` collects the names of all requests. */
async function open({ products = [MUG, PAN], balance = 5000, answers = {} }: Shop) {
  const asked: string[] = []
  installServer((request, body) => {
    asked.push(request)
    const own = answers[request.replace(/\?.*/, '')]
    if (own) return own(body)
    if (request === 'GET /api/products') return answer({ products })
    if (request === 'GET /api/credits') return answer({ source: 'zorvel', balance })
    if (request.startsWith('GET /api/credits/ledger')) return answer({ rows: [] })
    if (request.startsWith('GET /api/state')) return answer({ entries: [] })
    if (request === 'POST /api/creative/scripts') {
      return answer({ product: 'mug', scripts: scriptsFor(body) })
    }
    return refusal(500, 'INTERNAL', 'Off today')
  })
  const plan = { plan: 'plivan', subscription: { status: 'active', graceUntil: null } }
  usePlivan.setState({ session: sessionOf('ada', plan), sessionStatus: 'signed-in' })
  await creditsAdapter.get().refresh()
  const { container, unmount } = await render(
    <MemoryRouter initialEntries={['/plivan']}>
      <Routes>
        <Route path="/plivan" element={<PlivanPage />} />
      </Routes>
    </MemoryRouter>,
  )
  return { asked, container, unmount }
}

const button = (name: string | RegExp) => page.getByRole('button', { name })
const kind = (name: string) => page.getByRole('button', { name, exact: true })

const violationsOf = async (container: Element) =>
  (await axe.run(container)).violations.map(({ id, nodes }) => [id, nodes.map(({ html }) => html)])

test('scripts open and close with the keyboard, and the page passes the accessibility check', async () => {
  const { container } = await open({})
  await button('Write the scripts first').click()
  await expect.element(page.getByRole('region', { name: 'Scripts' })).toHaveFocus()
  const first = button(/Gift reaction .* of 15 s/)
  await expect.element(first).toBeVisible()
  first.element().focus()
  await userEvent.keyboard('{Enter}')
  await expect.element(page.getByLabelText('Middle')).toHaveValue('Body')
  expect(await violationsOf(container)).toEqual([])
  await userEvent.keyboard('{Tab}{Escape}')
  await expect.element(page.getByLabelText('Middle')).not.toBeInTheDocument()
  await expect.element(first).toHaveFocus()
  await kind('Pictures').click()
  await expect.element(button('Make 4 pictures')).toBeVisible()
  expect(await violationsOf(container)).toEqual([])
})

test('a double click on the button for the free scripts buys nothing, and the scripts scroll into view', async () => {
  const { asked } = await open({})
  await button('Write the scripts first').dblClick({ delay: 60 })
  await expect.element(button('Make 4 videos')).toBeVisible()
  await expect.element(page.getByRole('region', { name: 'Scripts' })).toBeInViewport()
  expect(asked).not.toContain('POST /api/tickets')
})

test('without enough credits, the operator is offered more and nothing is sent', async () => {
  const { asked } = await open({ balance: 100 })
  await kind('Pictures').click()
  await button('Make 4 pictures').click()
  await expect.poll(() => useUiStore.getState().creditsBuyOpen).toBe(true)
  expect(asked).not.toContain('POST /api/tickets')
})

test.each([
  [MUG, 'There is no photo of it yet'],
  [{ ...MUG, name: 'My product 2', imageUrl: PHOTO }, 'It has no name yet'],
])('if the product is %j, a note beside the price says “%s”', async (product, note) => {
  await open({ products: [product, { ...PAN, imageUrl: PHOTO }] })
  const told = page.getByText(note)
  await expect.element(told).toBeVisible()
  await button('Pan').click()
  await expect.element(told).not.toBeInTheDocument()
})

test('a refusal shows beside the button, which tries again', async () => {
  const { asked } = await open({})
  await kind('Pictures').click()
  await button('Make 4 pictures').click()
  await expect.element(page.getByRole('alert')).toHaveTextContent('Off today')
  await button('Try again').click()
  await expect.poll(() => asked.filter((name) => name === 'POST /api/tickets').length).toBe(2)
})

test('a shop without products begins by adding one', async () => {
  await open({ products: [] })
  await button('Add your first product').click()
  await expect.element(page.getByRole('dialog', { name: 'Add a product' })).toBeVisible()
})

/** The server's answer with a saved plan. */
const kept = (draft: CreativeDraft) => {
  const value = JSON.parse(serializeWizard({ ...initial(), draft, touched: true }))
  return answer({ entries: [{ key: 'plivan-plan', value }] })
}
const HALLOWEEN = withTheme(createDraft(MUG), 'halloween', EMPTY_SCRIPT_STATE)
const halloween = page.getByRole('radio', { name: 'Halloween' })

test('a reload restores the plan, even after a click or a visit to another page', async () => {
  const reload = { type: { value: 'reload' }, name: { value: 'https://page.example/#/plivan' } }
  const loaded: PerformanceEntry = Object.create(PerformanceNavigationTiming.prototype, reload)
  vi.spyOn(performance, 'getEntriesByType').mockReturnValue([loaded])
  const read = deferred<PlivanResponse>()
  const answers = { 'GET /api/state': () => read.promise }
  const { unmount } = await open({ answers })
  await unmount()
  leaveReload()
  await open({ answers })
  await page.getByRole('radio', { name: 'Christmas' }).click()
  read.resolve(kept(HALLOWEEN))
  await expect.element(halloween).toBeChecked()
})

test('text written for a plan is still there after a visit to another page', async () => {
  const { unmount } = await open({})
  const notes = page.getByRole('textbox', { name: 'Notes' })
  await notes.fill('Only blue')
  await unmount()
  await open({})
  await expect.element(notes).toHaveValue('Only blue')
})

test('text written for a plan is still there at the next start', async () => {
  const draft = withNotes(createDraft(PAN), 'Only blue')
  await open({ answers: { 'GET /api/state': () => kept(draft) } })
  await expect.element(page.getByRole('textbox', { name: 'Notes' })).toHaveValue('Only blue')
  await expect.element(page.getByRole('heading', { name: '4 videos of Pan' })).toBeVisible()
})

test('a saved plan that arrives late does not replace one that has been started', async () => {
  const read = deferred<PlivanResponse>()
  await open({ answers: { 'GET /api/state': () => read.promise } })
  await page.getByRole('button', { name: 'Pan' }).click()
  read.resolve(kept(withNotes(createDraft(MUG), 'Only blue')))
  await expect.poll(() => usePlivanWizard.getState().hydrated).toBe(true)
  await expect.element(page.getByRole('heading', { name: '4 videos of Pan' })).toBeVisible()
})

test('a plan that waits for a payment is restored after the window was closed', async () => {
  usePlivan.setState({ session: sessionOf('ada'), sessionStatus: 'signed-in' })
  wizardWaits.write(true)
  await open({ answers: { 'GET /api/state': () => kept(HALLOWEEN) } })
  await expect.element(halloween).toBeChecked()
})

test('a plan that could not be paid for is restored at the next start', async () => {
  const answers = { 'GET /api/state': () => kept(HALLOWEEN) }
  const { unmount } = await open({ balance: 100, answers })
  await kind('Pictures').click()
  await expect.element(halloween).not.toBeChecked()
  await button('Make 4 pictures').click()
  await unmount()
  resetLocalState()
  await open({ answers })
  await expect.element(halloween).toBeChecked()
})

test('a plan that waits for a payment is also restored if the page is opened for its product', async () => {
  usePlivan.setState({ session: sessionOf('ada'), sessionStatus: 'signed-in' })
  wizardWaits.write(true)
  const read = deferred<PlivanResponse>()
  await open({ answers: { 'GET /api/state': () => read.promise } })
  usePlivanWizard.getState().startWith(MUG)
  read.resolve(kept(HALLOWEEN))
  await expect.element(halloween).toBeChecked()
})

const scriptsAfter = (moment: Promise<void>) => async (body: unknown) => {
  await moment
  return answer({ product: 'mug', scripts: scriptsFor(body) })
}

test('requested scripts arrive even if the plan changes before the first answer', async () => {
  const first = deferred<void>()
  await open({ answers: { 'POST /api/creative/scripts': scriptsAfter(first.promise) } })
  await button('Write the scripts first').click()
  await page.getByRole('radio', { name: 'Christmas' }).click()
  first.resolve()
  await expect.element(page.getByRole('region', { name: 'Scripts' })).toHaveTextContent('4 written')
})

test('all scripts except the edited ones are rewritten', async () => {
  const again = (body: unknown) => {
    const { previous } = ScriptsRequestSchema.parse(body)
    const hook = previous.length > 0 ? `Not ${previous[0]?.hook}` : 'First'
    return answer({
      product: 'mug',
      scripts: scriptsFor(body).map((script) => ({ ...script, hook })),
    })
  }
  await open({ answers: { 'POST /api/creative/scripts': again } })
  await button('Write the scripts first').click()
  await button(/Gift reaction .* of 15 s/).click()
  await page.getByLabelText('Opening').fill('Mine')
  await button('Write all again').click()
  const hooks = () => usePlivanWizard.getState().draft.scripts.map(({ hook }) => hook)
  await expect.poll(hooks).toEqual(['Not First', 'Not First', 'Not First', 'Mine'])
})

test('scripts that arrive while pictures are selected are requested again for videos', async () => {
  const first = deferred<void>()
  await open({ answers: { 'POST /api/creative/scripts': scriptsAfter(first.promise) } })
  await button('Write the scripts first').click()
  await kind('Pictures').click()
  first.resolve()
  await expect.poll(() => usePlivanWizard.getState().scriptsStatus).toBe('idle')
  await kind('Videos').click()
  await expect.element(page.getByRole('region', { name: 'Scripts' })).toHaveTextContent('4 written')
})

test('an order that starts does not interrupt a product that is being added', async () => {
  const sent = deferred<PlivanResponse>()
  await open({ answers: { 'POST /api/tickets': () => sent.promise } })
  await kind('Pictures').click()
  await button('Make 4 pictures').click()
  await button('Add new').click()
  const name = page.getByRole('dialog').getByLabelText('Name')
  await name.fill('Lamp')
  sent.resolve(answer(cardOf('chat')))
  await expect.poll(() => useUiStore.getState().generatingOpen).toBe(true)
  await userEvent.keyboard(' shade')
  await expect.element(name).toHaveValue('Lamp shade')
})

test('the operator’s own text for the picture is kept while another option is tried', async () => {
  await open({})
  await kind('Pictures').click()
  const words = page.getByRole('region', { name: 'Words on the picture' })
  const choose = (name: string) => words.getByRole('button', { name }).click()
  await choose('Your own')
  await words.getByRole('textbox').fill('Back in stock')
  await choose('Its name')
  await kind('Videos').click()
  await kind('Pictures').click()
  await choose('Your own')
  await expect.element(words.getByRole('textbox')).toHaveValue('Back in stock')
})

test('the text about the sale follows a change of the sale, also on another computer', async () => {
  let value = { sale: { code: 'THANKS20', pct: 20, text: '20% off' } }
  await open({ answers: { 'GET /api/state': () => answer({ entries: [{ key: 'sale', value }] }) } })
  await kind('Pictures').click()
  usePlivanWizard.getState().setText({ id: 'sale', words: '10% off' })
  const words = () => usePlivanWizard.getState().draft.text.words
  await expect.poll(words).toBe('20% off')
  value = { sale: { code: 'THANKS30', pct: 30, text: '30% off' } }
  dispatchEvent(new FocusEvent('focus'))
  await expect.poll(words).toBe('30% off')
})

test('choosing one’s own text for the picture focuses its field, reopening the plan does not', async () => {
  const { unmount } = await open({})
  await kind('Pictures').click()
  const card = page.getByRole('region', { name: 'Words on the picture' })
  await card.getByRole('button', { name: 'Your own' }).click()
  await userEvent.keyboard('Back')
  await unmount()
  await open({})
  await expect.element(card.getByRole('textbox')).toHaveValue('Back')
  await expect.element(card.getByRole('textbox')).not.toHaveFocus()
})
