import type { PlivanResponse } from '@plivan/contract/bridge.ts'
import { ScriptsRequestSchema } from '@plivan/contract/records/creative.ts'
import { ORDER_KEY_HEADER } from '@plivan/contract/records/ticket-create.ts'
import { expect, test, vi } from 'vitest'
import { creditsAdapter } from '../../account/entry/credits.ts'
import { useProductsStore } from '../../brands/entry/products-store.ts'
import { setFailureReporter } from '../../kit/layers/toast.tsx'
import { deferred } from '../../testing/deferred.ts'
import { cardOf } from '../../testing/records.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { createDraft } from '../scripts/change-draft.ts'
import { draftScripts } from '../scripts/script-state.ts'
import { initial } from './wizard-state.ts'
import { usePlivanWizard } from './wizard-store.ts'

const MUG = { slug: 'mug', name: 'Mug', imageUrl: null }
const wizard = usePlivanWizard.getState

/** Writes a script for every video. */
function scriptsFor(body: unknown) {
  const { formats, theme = 'plain' } = ScriptsRequestSchema.parse(body)
  const scripts = formats.map((format, at) => ({
    format,
    angle: '',
    hook: `${theme} ${at + 1}`,
    body: 'Body',
    callToAction: 'Buy',
  }))
  return answer({ product: 'mug', scripts })
}

const hooks = () => wizard().draft.scripts.map(({ hook }) => hook)
const write = () => wizard().draftScripts({ trigger: 'test' })

test('an answer for a plan that has changed is dropped', async () => {
  const answers: ((response: PlivanResponse) => void)[] = []
  const bodies: unknown[] = []
  installServer((_, body) => {
    const { promise, resolve } = deferred<PlivanResponse>()
    answers.push(resolve)
    bodies.push(body)
    return promise
  })
  wizard().startWith(MUG)
  const first = write()
  await expect.poll(() => answers.length).toBe(1)
  wizard().chooseTheme('xmas')
  answers[0]?.(scriptsFor(bodies[0]))
  await first
  expect([wizard().scriptsStatus, hooks()]).toEqual(['idle', ['', '', '', '']])

  const [early, late] = [write(), write()]
  await expect.poll(() => answers.length).toBe(3)
  answers[2]?.(scriptsFor(bodies[2]))
  await late
  answers[1]?.(refusal(500, 'INTERNAL'))
  await early
  expect([wizard().scriptsStatus, hooks()[0]]).toEqual(['ready', 'Christmas 1'])

  const given = write()
  await expect.poll(() => answers.length).toBe(4)
  wizard().stopScripts()
  answers[3]?.(refusal(500, 'INTERNAL'))
  await given
  expect([wizard().scriptsStatus, hooks()[0]]).toEqual(['idle', 'Christmas 1'])
})

test('an edited script names the last day to order for the plan’s current theme', () => {
  vi.setSystemTime(new Date(2027, 0, 11))
  wizard().startWith(MUG)
  wizard().chooseTheme('valentines')
  const [key = ''] = draftScripts(wizard().draft).map((script) => script.key)
  const [valentines, friday] = ['Mug. Order by Feb 2.', 'Mug. On Black Friday.']
  const endings = [valentines, friday, 'Mug. Order by Apr 27.', 'Mug.', 'Mug.']
  wizard().editLine(key, 2, valentines)
  const told = [wizard().draft.scripts[0]?.cta]
  for (const theme of ['black-friday', 'mothers', 'mothers', 'valentines']) {
    wizard().chooseTheme(theme)
    told.push(wizard().draft.scripts[0]?.cta)
  }
  expect(told).toEqual(endings)
})

test('the first product does not count as the operator’s choice, another one does', () => {
  wizard().chooseProduct(MUG)
  expect(wizard().touched).toBe(false)
  wizard().setNotes('Blue')
  wizard().saveCustomTheme('Summer')
  wizard().saveCustomType('A dog steals it')
  wizard().chooseProduct({ ...MUG, slug: 'pan', name: 'Pan' })
  const { touched, customTheme, draft } = wizard()
  expect([touched, customTheme, draft.notes, draft.theme.label]).toEqual([true, '', '', ''])
  expect(draft.types.some(({ id }) => id === 'other')).toBe(false)
})

/** Makes a plan that can be sent. */
async function readyPlan() {
  wizard().startWith(MUG)
  await write()
}

test('a plan is sent once, and notes written in the meantime are kept for the next one', async () => {
  const sent = deferred<PlivanResponse>()
  let chats = 0
  installServer((request, body) => {
    if (request.endsWith('/scripts')) return scriptsFor(body)
    if (request === 'GET /api/tickets') return answer({ tickets: [], cursor: 1 })
    chats += 1
    return sent.promise
  })
  await readyPlan()
  const filings = [wizard().generate(), wizard().generate()]
  wizard().setNotes('For the next one')
  wizard().left()
  sent.resolve(answer(cardOf('chat')))
  expect((await Promise.all(filings)).map((ticket) => ticket?.id)).toEqual(['chat', undefined])
  expect([chats, wizard().creating, wizard().draft.notes]).toEqual([1, null, 'For the next one'])
  // The scripts are cleared, or the page would look as if the plan had not been sent.
  expect(hooks()).toEqual(['', '', '', ''])

  await write()
  // Reading the catalogue again does not count as a change by the operator.
  const product = { ...MUG, imageUrl: 'https://mug.example/mug.png?signed=2' }
  const last = wizard().generate()
  useProductsStore.setState({ real: [product], status: 'ready' })
  await last
  expect(wizard()).toMatchObject({ touched: false, draft: { notes: '', product } })
})

test('the address of a product leads back to the plan that was made for it', () => {
  wizard().startWith(MUG)
  wizard().setNotes('Blue')
  wizard().left()
  wizard().startWith(MUG)
  expect(wizard()).toMatchObject({ hydrated: true, draft: { notes: 'Blue' } })
  wizard().startWith(PAN)
  expect(wizard()).toMatchObject({ touched: false, draft: { notes: '', product: PAN } })
})

test('a refusal keeps the plan and says why', async () => {
  installServer((request, body) =>
    request.endsWith('/scripts') ? scriptsFor(body) : refusal(404, 'NOT_FOUND', 'It is gone.'),
  )
  await readyPlan()
  expect(await wizard().generate()).toBeNull()
  expect([wizard().error, hooks()[0]]).toEqual(['It is gone.', 'plain 1'])

  // A changed plan is a new order, which "Try again" must not send in place of the one that failed.
  wizard().setNotes('Blue')
  expect(wizard().error).toBeNull()
  await wizard().generate()
  await write()
  expect(wizard().error).toBeNull()
})

const PAN = { ...MUG, slug: 'pan', name: 'Pan' }

test.each([
  ['another product', () => wizard().chooseProduct(PAN)],
  ['a new plan', () => wizard().startWith(PAN)],
  ['the saved plan', () => wizard().restore({ ...initial(), draft: createDraft(PAN) })],
])(
  'a refusal that arrives after %s is not shown on the page, but in a message',
  async (_, change) => {
    const told = vi.fn<Parameters<typeof setFailureReporter>[0]>()
    setFailureReporter(told)
    installServer((request, body) =>
      request.endsWith('/scripts') ? scriptsFor(body) : refusal(404, 'NOT_FOUND', 'It is gone.'),
    )
    await readyPlan()
    const sending = wizard().generate()
    change()
    await sending
    expect(wizard()).toMatchObject({ creating: null, error: null })
    expect(told).toHaveBeenCalledOnce()
  },
)

test('a retry writes only the scripts that failed, and keeps what was typed in the meantime', async () => {
  let take = 0
  let isOff = false
  const slow = deferred<void>()
  installServer(async (_, body) => {
    if (isOff) return refusal(500, 'INTERNAL')
    take += 1
    if (take === 2) await slow.promise
    const { formats } = ScriptsRequestSchema.parse(body)
    const lines = { angle: '', hook: `Take ${take}`, body: 'Body', callToAction: 'Buy' }
    return answer({ product: 'mug', scripts: formats.map((format) => ({ format, ...lines })) })
  })
  await readyPlan()
  const [first, second] = draftScripts(wizard().draft, wizard().scripts)
  if (!first || !second) throw new Error('The plan has no scripts')
  isOff = true
  await wizard().draftScripts({ keys: [first.key, second.key], trigger: 'test' })
  expect(wizard().scriptsStatus).toBe('error')
  isOff = false
  const written = wizard().retryScripts()
  wizard().editLine(second.key, 0, 'Mine')
  slow.resolve()
  await written
  expect(hooks()).toEqual(['Take 2', 'Mine', 'Take 1', 'Take 1'])
})

test('a single script that is rewritten after the plan has changed goes to its own video', async () => {
  installServer((_, body) => scriptsFor(body))
  wizard().startWith(MUG)
  wizard().oneMore('macro')
  await write()
  const rows = draftScripts(wizard().draft, wizard().scripts)
  for (const { key } of rows) wizard().editLine(key, 0, 'Mine')
  wizard().chooseTheme('xmas')
  const second = rows.filter(({ type }) => type === 'macro')[1]
  await wizard().draftScripts({ keys: [second?.key ?? ''], trigger: 'test' })
  const place = (second?.videoIndex ?? 0) - 1
  expect(hooks()).toEqual(rows.map((_, at) => (at === place ? `Christmas ${at + 1}` : 'Mine')))
})

test('without enough credits nothing is sent', async () => {
  const asked: string[] = []
  installServer((request, body) => {
    asked.push(request)
    return request.endsWith('/scripts')
      ? scriptsFor(body)
      : answer({ source: 'zorvel', balance: 5, rows: [] })
  })
  await creditsAdapter.get().refresh()
  await readyPlan()
  expect(await wizard().generate()).toBeNull()
  expect(wizard().error).toContain('credits')
  expect(asked).not.toContain('POST /api/tickets')
})

test('a new product that was corrected is ordered with its current details, and paid for once', async () => {
  const bodies: unknown[] = []
  const keys = new Set<unknown>()
  installServer((request, body, headers) => {
    if (request === 'POST /api/products') return answer(MUG)
    if (request.startsWith('PATCH')) return answer({ ...MUG, price: 3800, currency: 'USD' })
    if (request === 'GET /api/tickets') return answer({ tickets: [], cursor: 1 })
    if (request === 'POST /api/tickets') {
      bodies.push(body)
      keys.add(headers[ORDER_KEY_HEADER])
    }
    return refusal(504, 'UPSTREAM_UNAVAILABLE', 'No answer')
  })
  useProductsStore.setState({ status: 'ready' })
  const { add, update } = useProductsStore.getState()
  wizard().startWith(await add({ name: 'Mug', words: 'Blue · $28' }))
  wizard().setKind('image')
  await wizard().generate()
  await update('mug', { price: 3800 })
  await wizard().generate()
  expect(bodies).toMatchObject([
    { request: expect.stringContaining('About it: Blue') },
    { request: expect.stringContaining('Product: Mug [mug]') },
  ])
  expect(keys.size).toBe(1)
})

test('a photo is forgotten when its product has a new picture, or is deleted', () => {
  const photo = { uploadId: 'u', name: 'mug.png', previewUrl: 'blob:mug' }
  const signed = (time: number) => [
    { ...MUG, imageUrl: `https://mug.example/mug.png?signed=${time}` },
  ]
  useProductsStore.setState({ real: signed(1), status: 'ready' })
  wizard().startWith(MUG)
  wizard().setPhoto('mug', photo)
  useProductsStore.setState({ real: signed(2) })
  expect(wizard().photos).toEqual({ mug: photo })
  useProductsStore.setState({ real: [{ ...MUG, imageUrl: 'https://mug.example/new.png' }] })
  expect(wizard().photos).toEqual({})
  wizard().setPhoto('mug', photo)
  useProductsStore.setState({ real: [] })
  expect([wizard().draft.product.slug, wizard().photos]).toEqual(['', {}])
})

test('the plan’s own product stays the same one when it is listed under another slug', async () => {
  const listed = { ...MUG, slug: 'stone-mug', price: 3100, currency: 'USD' }
  wizard().startWith(MUG)
  wizard().setNotes('Blue')
  useProductsStore.setState({
    real: [listed],
    moved: new Map([[MUG.slug, listed.slug]]),
    status: 'ready',
  })
  wizard().chooseProduct(listed)
  expect(wizard().draft).toMatchObject({ notes: 'Blue', product: { slug: 'mug', price: 3100 } })

  // The server knows the product only by its new slug.
  const bodies: unknown[] = []
  installServer((_, body) => {
    bodies.push(body)
    return refusal(404, 'NOT_FOUND')
  })
  await write()
  wizard().setKind('image')
  await wizard().generate()
  expect(bodies).toContainEqual(expect.objectContaining({ product: 'stone-mug' }))
  expect(bodies).toContainEqual(
    expect.objectContaining({ request: expect.stringContaining('Product: Mug [stone-mug]') }),
  )
  useProductsStore.setState({ real: [] })
  expect(wizard().draft.product.slug).toBe('')
})

test('a new product is identified by its slug if its photo is not sent', async () => {
  const bodies: unknown[] = []
  installServer((request, body) => {
    if (request === 'POST /api/tickets') bodies.push(body)
    return refusal(404, 'NOT_FOUND')
  })
  wizard().startWith({ ...MUG, imageUrl: 'https://mug.example/mug.png', isNew: true })
  wizard().setKind('image')
  await wizard().generate()
  expect(bodies).toMatchObject([
    {
      request: expect.stringContaining('Product: Mug [mug]'),
      chatProduct: { product: 'mug', productName: 'Mug' },
    },
  ])
})

test.each([
  ['name', { name: 'Stone mug' }, 'Stone mug, $24. Until Sunday.'],
  ['price', { price: 3100 }, 'Mug, $31. Until Sunday.'],
  ['description', { description: 'Glazed by hand' }, 'Mug, $24. Until Sunday.'],
])(
  'a new %s of the product reaches the plan, whose scripts then have to be rewritten',
  async (_, changed, lastLine) => {
    const priced = { ...MUG, price: 2400, currency: 'USD' }
    installServer((_, body) => scriptsFor(body))
    useProductsStore.setState({ real: [priced], status: 'ready' })
    wizard().startWith(priced)
    await write()
    const { key = '' } = draftScripts(wizard().draft, wizard().scripts)[0] ?? {}
    wizard().editLine(key, 0, 'Free shipping over $24')
    wizard().editLine(key, 2, 'Mug, $24. Until Sunday.')
    const late = write()
    useProductsStore.setState({ real: [{ ...priced, ...changed }] })
    expect(wizard().draft.product).toMatchObject(changed)
    await late
    expect(hooks()).toEqual(['Free shipping over $24', '', '', ''])
    expect(wizard().draft.scripts[0]?.cta).toBe(lastLine)
  },
)
