import { AdWordsAnswerSchema, AdWordsRequestSchema } from '@plivan/contract/records/ad-words.ts'
import { expect, test } from 'vitest'
import { openMedia } from '../../media/media-files.ts'
import { mediaFolder } from '../../media/media-folder.ts'
import { demoProducts } from '../../products/demo-products.ts'
import { adWordsAnswer } from './ad-words-answer.ts'
import { adNames, brandCopy, headlines, texts } from './ad-words.ts'
import { copyRules } from './copy-rules.ts'
import { subjectOf } from './subject.ts'

const media = openMedia(mediaFolder, (file) => file)
const shop = {
  products: demoProducts(media),
  catalogue: media.catalogue,
}
const rules = copyRules(['fernandember.example'])

test.each([
  ['a film of the shop', { title: 'October in a jar' }],
  ['a product', { productName: 'Stone teapot' }],
  ['something that the service does not know', { title: 'VID_2210 final!!', productName: 'Skis' }],
  ['the brand', { title: 'October in a jar', variants: true, pageId: '104418827730' }],
])('every request gets new words for %s', (_, about) => {
  const seen: string[] = []
  for (let ask = 0; ask < 6; ask += 1) {
    const asked = AdWordsRequestSchema.parse({ creativeId: 'asset', ...about, exclude: seen })
    const now = Date.parse('2026-05-31T23:30:00Z')
    const { headlines, texts } = AdWordsAnswerSchema.parse(
      adWordsAnswer({ asked, subject: subjectOf(shop, asked), rules, now }),
    )
    const lines = [...headlines, ...texts]
    expect(lines.filter((line) => seen.includes(line))).toEqual([])
    expect(new Set(lines).size).toBe(lines.length)
    seen.push(...lines)
  }
})

test('the texts for another shop’s bag are about that bag, and not from the demo shop', () => {
  const bag = { slug: 'rowan-tote', name: 'Rowan tote', description: 'Cut from one hide.' }
  const products = [{ ...bag, price: null, industry: null, source: 'own' as const }]
  const known = { title: 'Out the door, with text', product: 'rowan-tote' }
  const subject = subjectOf({ products, catalogue: media.catalogue }, known)
  expect(subject).toMatchObject({ title: 'Out the door', kind: 'wear', lines: [bag.description] })
  const words = [...headlines(subject, []), ...texts(subject, [])].join(' ')
  expect(words).not.toMatch(/evening|room|candle|with text/i)
})

test('no ad tells its buyers to see “My product 2”', () => {
  const known = { title: 'Look closer', productName: 'My product 2' }
  const [{ text } = { text: '' }] = brandCopy(subjectOf({ ...shop, products: [] }, known), [])
  expect(text).toContain('See the new arrival.')
})

test('an ad for the whole shop keeps the title of its video as the headline', () => {
  const item = { concept: null, script: null, product: '', givenName: null }
  const known = { title: 'New season, the whole shop' }
  expect(headlines(subjectOf({ ...shop, item }, known), [])[0]).toBe(known.title)
})

test('the single words of a film stay together in the text of its ad', () => {
  const script = 'Keys. Phone. This. And out the door.'
  const item = { concept: '', script, product: '', givenName: null }
  const subject = subjectOf({ ...shop, products: [], item }, { productName: 'Merino scarf' })
  expect(texts(subject, [])[0]).toBe('Keys. Phone. This. And out the door.')
})

test.each([
  ['Now $12.50, all week', 'Now $12.50', 'now 12.50 all week (dec 25)', 'Now $12.50, all week'],
  ['Now $12.50, all week', 'Now $9.50', 'rowan tote (dec 25)', 'Rowan tote'],
  ['IMG 2041', '', 'rowan tote (dec 25)', 'Rowan tote'],
  ['$39', '$39', 'rowan tote (dec 25)', 'Rowan tote'],
  ['39 kr', '39 kr', 'rowan tote (dec 25)', 'Rowan tote'],
  ['Out the door', 'Keys. Phone. This.', 'out the door (dec 25)', 'Out the door'],
  ['Look closer', 'Grows with you. Rowan tote.', 'rowan tote (dec 25)', 'Rowan tote'],
  ['2 for 1 2', '2 for 1', 'rowan tote (dec 25)', 'Rowan tote'],
  ['bag ad 9x16', '', 'bag ad 9x16 (dec 25)', 'Rowan tote'],
])(
  'the headline for "%s", whose film says "%s", promises nothing that the film does not',
  (title, script, name, headline) => {
    const known = { title, productName: 'Rowan tote' }
    const concept = 'Look closer. · “Grows with you”'
    const item = { concept, script, product: '', givenName: null }
    const subject = subjectOf({ products: [], item, catalogue: media.catalogue }, known)
    expect([adNames(subject, 'dec 25', [])[0], headlines(subject, [])[0]]).toEqual([name, headline])
  },
)
