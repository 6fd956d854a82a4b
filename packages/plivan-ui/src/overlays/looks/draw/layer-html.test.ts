import { expect, test } from 'vitest'
import { DESIGN_WORD_KEYS, type DesignWords } from '../../entry/layer.ts'
import { itemOf, items } from './items.ts'
import { layerHTML } from './layer-html.ts'

const wordsOf = (text: string): DesignWords =>
  Object.fromEntries(DESIGN_WORD_KEYS.map((key) => [key, text]))

const layer = (item: string, words: DesignWords = {}) => ({
  id: 'l1',
  item,
  words,
  k1: '#ff5a36',
  k2: '#fff6e6',
  start: 2,
  end: 6,
  x: 20,
  y: 40,
  nw: 200,
  nh: 100,
  s: 1,
  minFont: 20,
  w: 200,
  h: 200,
})

const ids = items.map(({ id }) => id)

test('the names of the looks never change, because stored layers use them', () => {
  expect(items.map(({ id, kind }) => (kind === 'piece' ? id : `${id} (${kind})`)).join(' ')).toBe(
    'diecut stamp puffy ransom holo countdown poll.poll poll.link poll.men stomp.blk stomp.shop captions blurin.blk blurin.sm vlog.tt vlog.end label.lb label.ln bigword notif.bn notif.al windows.cl windows.fr (box) windows.ord glass.bar glass.cc marker (box) tiktok sparkle.ar (box) sparkle.ln frost (full) stack (full) stack.lab echo typewriter strong curve background band.sale band.outline band.yellow band.red band.black band.cross band.top band.bottom',
  )
})

test.each(ids)('%s draws whatever was typed as text', (id) => {
  const typed = wordsOf('"><img src=x onerror=alert(1)>&')
  const drawn = layerHTML(layer(id, typed), 10)
  expect(drawn).not.toMatch(/<img|<[^>]*onerror/i)
  // Outside its tags and entities, the markup contains no special characters.
  expect(drawn.replaceAll(/<[^<>]*>|&(?:amp|lt|gt|quot);/g, '')).not.toMatch(/[<>&"]/)
})

test.each(ids)('%s is drawn the same each time', (id) => {
  const typed = layer(id, wordsOf('25% off'))
  expect(layerHTML(typed, 10)).toBe(layerHTML(typed, 10))
})

test.each(['diecut', 'puffy', 'ransom', 'stomp.blk', 'bigword', 'stack', 'echo', 'curve'])(
  '%s cannot be drawn without an offer',
  (id) => {
    const words = { ...wordsOf('Mugs'), offer: ' ' }
    expect(() => layerHTML(layer(id, words), 10)).toThrow('an offer')
  },
)

test('a band without words is an empty strip', () => {
  expect(layerHTML(layer('band.red'), 10)).not.toContain('trk')
})

test('an unknown look fails', () => {
  expect(() => itemOf('sticker')).toThrow('unknown overlay sticker')
})

test('a stored colour cannot add other CSS declarations', () => {
  const drawn = layerHTML({ ...layer('diecut', wordsOf('Free')), k1: 'red;background:url(//x)' }, 9)
  expect(drawn).not.toContain('url(//x)')
})

test.each([
  [6, 10, 'lay-on .0005s linear 1.99925s both, lay-off .0005s linear 5.99925s forwards'],
  [9.97, 10, 'lay-on .0005s linear 1.99925s both, lay-off .0005s linear 9.96925s forwards'],
  [9.99, 10, 'lay-on .0005s linear 1.99925s both'],
])('a layer until %s s of %s s is visible until then', (end, duration, animation) => {
  const drawn = layerHTML({ ...layer('diecut', wordsOf('Free')), end }, duration)
  expect(drawn).toContain(`animation:${animation}"`)
})
