import type { PlivanResponse } from '@plivan/contract/bridge.ts'
import { ScriptsRequestSchema } from '@plivan/contract/records/creative.ts'
import { expect, test } from 'vitest'
import { creditsAdapter } from '../../account/entry/credits.ts'
import { useProductsStore } from '../../brands/entry/products-store.ts'
import { deferred } from '../../testing/deferred.ts'
import { cardOf } from '../../testing/records.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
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
})

test('the first product is the page’s choice, another one is the operator’s', () => {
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

test('a plan is sent once, and what is changed meanwhile stays', async () => {
  const sent = deferred<PlivanResponse>()
  let chats = 0
  installServer((request, body) => {
    if (request.endsWith('/scripts')) return scriptsFor(body)
    chats += 1
    return sent.promise
  })
  await readyPlan()
  const filings = [wizard().generate(), wizard().generate()]
  wizard().setNotes('For the next one')
  sent.resolve(answer(cardOf('chat')))
  expect((await Promise.all(filings)).map((ticket) => ticket?.id)).toEqual(['chat', undefined])
  expect([chats, wizard().creating, wizard().draft.notes]).toEqual([1, false, 'For the next one'])

  await wizard().generate()
  expect(wizard()).toMatchObject({ touched: false, draft: { notes: '', product: MUG } })
})

test('a refusal keeps the plan and says why', async () => {
  installServer((request, body) =>
    request.endsWith('/scripts') ? scriptsFor(body) : refusal(404, 'NOT_FOUND', 'It is gone.'),
  )
  await readyPlan()
  expect(await wizard().generate()).toBeNull()
  expect([wizard().error, hooks()[0]]).toEqual(['It is gone.', 'plain 1'])
})

test('without the credits nothing is sent', async () => {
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

test('a deleted product leaves the plan, with its photo', () => {
  useProductsStore.setState({ real: [MUG], status: 'ready' })
  wizard().startWith(MUG)
  wizard().setPhoto('mug', { uploadId: 'u', name: 'mug.png', previewUrl: 'blob:mug' })
  useProductsStore.setState({ real: [] })
  expect([wizard().draft.product.slug, wizard().photos]).toEqual(['', {}])
})
