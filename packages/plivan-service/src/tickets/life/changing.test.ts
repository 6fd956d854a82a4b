import { expect, test } from 'vitest'
import { drawnFrom } from '../../media/made/made-files.ts'
import { nameInAddress } from '../../media/public-files.ts'
import { openShopOf, waiting } from '../../testing/open-shop.ts'
import { remakeResult } from './changing.ts'

test('a film of the demo shop still says what it said when it is made brighter', async () => {
  const { put, read, act, hurry } = await openShopOf()
  const id = await put('results', { request: 'A video of the Dusk lamp' })
  await act(id, 'variants/decline', { variantIds: waiting(await read(id)), message: 'Brighter' })
  await hurry(id)
  const film = (await read(id)).ticket.variants.findLast(({ step }) => step === 'video')
  expect(drawnFrom(nameInAddress(film?.url ?? ''))?.words).toMatchObject({
    lines: ['The sun clocks off.', 'Your lamp clocks on.'],
    call: 'Stay up a little',
  })
})

test('a film keeps its own words beside another one with the same opening', async () => {
  const { create, read, act, hurry } = await openShopOf()
  const script = (opening: string) =>
    `Close-up · 15 s · Opening: ${opening} / Middle: Now. / Last line: Dusk lamp, $118.`
  const request = `Product: Dusk lamp [dusk-lamp]
Make: 2 videos
Scripts:
Video 1 · ${script('Look.')}
Video 2 · ${script('Look. Closer.')}
Layout: Square, 1:1`
  const { id } = await create({ request, labels: ['plivan'], autoExecute: true })
  await hurry(id)
  await act(id, 'variants/decline', { variantIds: waiting(await read(id)), message: 'Brighter' })
  await hurry(id)
  const drawn = (await read(id)).ticket.variants.map(({ url }) =>
    drawnFrom(nameInAddress(url ?? '')),
  )
  expect(drawn.map((film) => film?.words.lines[0])).toEqual(['Look.', 'Look. Closer.'])
})

test.each([
  ['Look. Closer. Honey soap, $12.', '$10'],
  ['Look. Closer. Honey soap, $12.', ''],
  ['Look. Only $12 today. Free shipping over $50. Honey soap.', '$10'],
  ['Was $15, now $12', '$15'],
])('a new price replaces the one in “%s”, also if the product’s is “%s”', (script, price) => {
  const { order } = remakeResult({
    take: { name: 'Look', line: 'Look.', script, wishes: { lines: [script] } },
    shown: { name: 'Honey soap', price, photo: null },
    order: { shape: '9:16', side: 1080, words: '' },
    drawn: undefined,
    line: 'Look. · $9',
    wishes: { price: '$9' },
    isElsewhere: false,
  })
  const told = script.replace('$12', '$9')
  expect(order.takes[0]).toMatchObject({ script: told, wishes: { lines: [told] } })
})

test('removing the line that a film is named after keeps its other lines', async () => {
  const { create, read, act, hurry } = await openShopOf()
  const { id } = await create({ request: 'A square video of the Dusk lamp', autoExecute: true })
  const drawn = async () => {
    await hurry(id)
    const [frame] = (await read(id)).ticket.variants
    return { name: frame?.name, lines: drawnFrom(nameInAddress(frame?.url ?? ''))?.words?.lines }
  }
  const { name, lines } = await drawn()
  const message = `Get rid of “${name}”`
  await act(id, 'variants/decline', { variantIds: waiting(await read(id)), message })
  expect(lines?.[0]).toContain(name)
  expect((await drawn()).lines).toEqual(lines?.slice(1))
})

test('a new discount replaces the one on a film, also beside other wishes', async () => {
  const { create, hurry, read, post, token } = await openShopOf()
  const drawn = async (id: string) => {
    await hurry(id)
    return drawnFrom(nameInAddress((await read(id)).ticket.variants[0]?.url ?? ''))?.words
  }
  const decline = async (id: string, message: string) => {
    const body = { variantIds: waiting(await read(id)), message }
    return post(`/api/tickets/${id}/variants/decline`, body, token)
  }

  const request = 'A video of the Dusk lamp for New Year, 30% off'
  const { id } = await create({ request, autoExecute: true })
  const before = await drawn(id)
  const [first, ...others] = before?.lines ?? []
  expect(first).toBe('New Year: 30% off.')
  const words = { text: 'Make it 20% off' }
  expect(await post(`/api/tickets/${id}/round/read`, words, token)).toEqual({ kind: 'note' })
  await decline(id, 'Make it brighter and 20% off')
  expect(await drawn(id)).toEqual({ ...before, lines: ['New Year: 20% off.', ...others] })
  await decline(id, 'Another opening')
  const [offer, ...more] = (await drawn(id))?.lines ?? []
  expect(offer).toBe('New Year: 20% off.')
  expect(others).not.toContain(more[0])

  const plain = await create({ request: 'A square video of the Dusk lamp', autoExecute: true })
  await hurry(plain.id)
  const { error } = await decline(plain.id, 'Make it brighter and 20% off')
  expect(error.message).toMatch(/^I cannot follow “20% off”.*quotation marks/)
})

test('everything on a film can be changed, and a change of anything else costs nothing', async () => {
  const { create, act, hurry, read, library, post, token } = await openShopOf()
  /** Approves the key frames, and then the film. */
  const finish = async (id: string, note?: string) => {
    for (const message of [undefined, note, undefined]) {
      await hurry(id)
      const verdict = message ? 'decline' : 'approve'
      const variantIds = waiting(await read(id))
      if (variantIds.length > 0) await act(id, `variants/${verdict}`, { variantIds, message })
    }
    const film = (await read(id)).ticket.variants.findLast(({ step }) => step === 'video')
    return drawnFrom(nameInAddress(film?.url ?? ''))?.words
  }
  const first = await create({ request: 'A square video of the Dusk lamp', autoExecute: true })
  const before = await finish(first.id)
  expect(before).toMatchObject({ name: 'Dusk lamp', price: '$118', call: 'Find it in the shop' })
  const itemOf = async (id: string) => (await library(`ticket=remote-${id}`)).items[0]?.id
  const item = await itemOf(first.id)
  const change = async (request: string, referenceAssetId = item) => {
    const asked = { request, referenceAssetId, autoExecute: true }
    const made = await post('/api/tickets', asked, token)
    return made.error ? made.error.message : await finish(made.id)
  }

  const call = 'Book your place'
  expect(await change(`Change “Find it in the shop” to “${call}”`)).toEqual({ ...before, call })
  expect(await change('Take out “Find it in the shop”')).toEqual({ ...before, call: '' })
  const name = 'Moon lamp'
  expect(await change(`Change “Dusk lamp” to “${name}”`)).toEqual({ ...before, name })
  expect(
    await change(`Change “Find it in the shop” to “${call}” and “Dusk lamp” to “${name}”`),
  ).toEqual({ ...before, call, name })
  expect(await change(`Change “Dusk lamp” to “${name}” and remove “Find it in the shop”`)).toEqual({
    ...before,
    name,
    call: '',
  })
  expect(await change('Wrong name, it’s called Sun lamp, not Dusk lamp')).toEqual({
    ...before,
    name: 'Sun lamp',
  })
  expect(await change('It should say Good night')).toMatch(/quotation marks/)
  expect(await change('The lamp is $80')).toEqual({ ...before, price: '$80' })
  const second = await create({ request: 'A square video of the Dusk lamp', autoExecute: true })
  const dearer = await finish(second.id, 'It costs $99')
  expect(dearer).toMatchObject({ price: '$99' })
  const again = await change('It costs $80', await itemOf(second.id))
  expect(again).toEqual({ ...dearer, price: '$80' })
  expect(await change('Take out “Closing soon”')).toMatch(/^That changes nothing here/)
  const { items } = await library(`ticket=remote-${first.id}`)
  const heard = drawnFrom(nameInAddress(items[0]?.url ?? ''))?.music
  expect(await change(`With ${heard} music`)).toMatch(/^That changes nothing here/)
  expect(await change('Take out “$118”')).toMatch(/^The price stays/)
})

test('a change of music, words or pictures leaves everything else as it was', async () => {
  const { create, act, hurry, read, library } = await openShopOf()
  const finish = async (id: string) => {
    for (let gates = 0; gates < 2; gates++) {
      await hurry(id)
      const variantIds = waiting(await read(id))
      if (variantIds.length > 0) await act(id, 'variants/approve', { variantIds })
    }
    const { items } = await library(`ticket=remote-${id}`)
    return items.map((item) => ({ id: item.id, film: drawnFrom(nameInAddress(item.url)) }))
  }
  const request = 'Two square videos of the Dusk lamp'
  const made = await finish((await create({ request, autoExecute: true })).id)
  const second = made.toSorted((a, b) => (b.film?.look ?? 0) - (a.film?.look ?? 0))[0]
  const change = async (words: string) => {
    const asked = { request: words, referenceAssetId: second?.id, autoExecute: true }
    return (await finish((await create(asked)).id))[0]?.film
  }
  const before = second?.film
  for (const [asked, ...keys] of [
    ['Brighter', 'manner'],
    ['Other music', 'music'],
    ['Another place', 'look', 'manner'],
    ['Other words on screen', 'words'],
  ] as const) {
    const film = await change(asked)
    const kept = Object.fromEntries(keys.map((key) => [key, before?.[key]]))
    expect({ ...film, ...kept }).toEqual(before)
    for (const key of keys) expect(film?.[key]).not.toEqual(before?.[key])
  }
  const call = 'Made to measure'
  const ended = await change(`Other words on screen\nSay “${call}” at the end`)
  expect(ended).toEqual({ ...before, words: { ...before?.words, call } })
  for (const more of [
    `, and say “${call}” at the end`,
    `\nKeep “${before?.words?.call}” at the end`,
  ]) {
    const film = await change(`Other words on screen${more}`)
    expect(more).toContain(film?.words?.call)
    expect(film?.words?.lines).not.toEqual(before?.words?.lines)
  }
  const lower = await change("I don't like the text at the top, put it at the bottom")
  expect(lower).toEqual({ ...before, words: { ...before?.words, place: 'bottom' } })
})

test('“Put the price on it” adds the price to a picture, and only once', async () => {
  const { create, act, hurry, read, library, post, token } = await openShopOf()
  const message = 'Put the price on it'
  const drawn = async (id: string) => {
    await hurry(id)
    return drawnFrom(nameInAddress((await read(id)).ticket.variants[0]?.url ?? ''))?.words?.lines
  }
  const request = 'A picture of the Dusk lamp that says “Stay up”'
  const { id } = await create({ request, autoExecute: true })
  expect(await drawn(id)).toEqual(['Stay up'])
  const { items } = await library(`ticket=remote-${id}`)
  const asked = { request: message, referenceAssetId: items[0]?.id, autoExecute: true }
  expect(await drawn((await create(asked)).id)).toEqual(['Stay up', '$118'])

  const words = { text: message }
  expect(await post(`/api/tickets/${id}/round/read`, words, token)).toEqual({ kind: 'note' })
  await act(id, 'variants/decline', { variantIds: waiting(await read(id)), message })
  expect(await drawn(id)).toEqual(['Stay up', '$118'])
  const again = { variantIds: waiting(await read(id)), message }
  const { error } = await post(`/api/tickets/${id}/variants/decline`, again, token)
  expect(error.message).toMatch(/^It shows the price already/)
})

test.each([
  ['new@mail.example', 'Blue bowl'],
  ['paying@mail.example', 'Blue bowl'],
  ['paying@mail.example', 'Dusk lamp'],
])(
  'in the shop of %s, “something else” about a picture of the %s makes a different one',
  async (...of) => {
    const [email, name] = of
    const { create, hurry, read, library, post, control, token } = await openShopOf(email)
    await control('billing/plan', { email, plan: 'creator' })
    await post('/api/products', { name }, token)
    const drawn = async (asked: object) => {
      const { id } = await create({ ...asked, autoExecute: true })
      await hurry(id)
      const { url } = (await read(id)).ticket.variants[0] ?? {}
      return { id, picture: drawnFrom(nameInAddress(url ?? '')) }
    }
    const { id, picture } = await drawn({ request: `A picture of the ${name} that says “Stay up”` })
    const { items } = await library(`ticket=remote-${id}`)
    const request = 'I don’t like it, try something else'
    const other = await drawn({ request, referenceAssetId: items[0]?.id })
    expect(other.picture).toMatchObject({ look: (picture?.look ?? 0) + 1, words: picture?.words })
  },
)

test('each change of a picture keeps what was changed before', async () => {
  const { create, act, hurry, read } = await openShopOf()
  const request = 'A picture of the Dusk lamp that says “Stay up”'
  const { id } = await create({ request, autoExecute: true })
  await hurry(id)
  const change = async (message: string) => {
    await act(id, 'variants/decline', { variantIds: waiting(await read(id)), message })
    await hurry(id)
    return drawnFrom(nameInAddress((await read(id)).ticket.variants[0]?.url ?? ''))
  }
  const picture = await change('Make it brighter and add the price')
  expect(picture).toMatchObject({
    manner: { tone: 'light' },
    words: { lines: ['Stay up', '$118'] },
  })
  expect(await change('Another background')).toEqual({
    ...picture,
    look: (picture?.look ?? 0) + 1,
    manner: { tone: 'light', isElsewhere: true },
  })
  await change('The price is $99')
  const words = { lines: ['Stay up', '$99'], place: 'bottom' }
  expect(await change('Put the price at the bottom')).toMatchObject({ words })
})

test.each([
  ['Two pictures of the Garden balm', [2, 1, 2, 2]],
  ['Two pictures of the Dusk lamp', [1, 2, 2, 1]],
  ['Two square pictures of the Dusk lamp', [2, 2, 1, 2]],
  ['A video of the Garden balm', [1, 1, 1]],
])('“%s”: what is made again differs from everything before', async (request, declined) => {
  const { create, read, act, hurry } = await openShopOf()
  const { id } = await create({ request, autoExecute: true })
  await hurry(id)
  for (const count of declined) {
    const variantIds = waiting(await read(id)).slice(0, count)
    await act(id, 'variants/decline', { variantIds, message: 'Try again' })
    await hurry(id)
  }
  const { variants } = (await read(id)).ticket
  const shown = variants.flatMap(({ url, history }) => [url, ...history.map((made) => made.url)])
  expect(shown).toEqual([...new Set(shown)])
  expect(variants.map(({ version }) => version)).not.toContain(1)
})
