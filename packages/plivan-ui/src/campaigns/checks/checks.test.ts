import type { AdCopyConfig } from '@plivan/contract/records/ad-words.ts'
import { expect, test } from 'vitest'
import type { AdBrand } from './ad-copy-config.ts'
import { brandLinkFor, checkLinks } from './check-links.ts'
import { joined } from './joined.ts'
import { lintAdCopy } from './lint-copy.ts'

const FERN: AdBrand = {
  key: 'fern',
  name: 'Fern Home',
  domains: ['fern.example'],
  allowedLinkDomains: ['pay.example/fern'],
  pageIds: ['1'],
  emoji: ['❤️'],
  noExclamation: true,
  lowercase: false,
  banned: ['cheap (really)'],
}
const brandOf = (key: string, name: string, more: Partial<AdBrand> = {}): AdBrand => ({
  ...FERN,
  key,
  name,
  domains: [`${key}.example`],
  allowedLinkDomains: [],
  ...more,
})
const BRANDS = [FERN, brandOf('home', 'Home'), brandOf('ember', 'Ember & Co.')]
const LINK = 'https://fern.example/mug'
const texts = (text: string, headline = '', description = '') => ({ text, headline, description })

test.each([
  ['', '  ', ['link_missing']],
  ['See https://old.example/x', 'no address', ['link_invalid', 'not_brand_domain']],
  ['', 'https://fern.shop/mug', ['not_brand_domain']],
  ['', 'https://pay.example/fern/now', []],
  ['See www.fern.example/mug/?utm_id=1', LINK, []],
  ['See fern.example/cup and fern.example/cup', LINK, ['target_mismatch']],
  ['See ember.example/x', LINK, ['other_brand']],
  ['See https://pay.example/fern', LINK, ['domain_mismatch']],
  // Another brand's name inside our own does not count as a mention, but its website does.
  ['Fern Home makes a home', LINK, []],
  ['As at home.example they say', LINK, ['other_brand']],
  ['Better than EMBER  & co. today, or Ember & Co.', LINK, ['other_brand']],
  ['Remember & cook', LINK, []],
])('%j with the link %j has the issues %j', (text, link, kinds) => {
  const issues = checkLinks({ texts: texts(text), link, brand: FERN, brands: BRANDS })
  expect(issues.map(({ kind }) => kind)).toEqual(kinds)
})

test('without a brand, only the addresses are compared', () => {
  const input = { texts: texts('Ember & Co. at ember.example'), brand: null, brands: BRANDS }
  const issues = checkLinks({ ...input, link: LINK })
  expect(issues).toMatchObject([
    {
      kind: 'domain_mismatch',
      found: 'ember.example',
      expected: LINK,
      message: 'The text links to ember.example but the Link field goes to fern.example.',
    },
  ])
  expect(checkLinks({ ...input, link: 'x y' })).toMatchObject([{ kind: 'link_invalid' }])
})

test('two links to different variants of a product page do not match', () => {
  const input = { texts: texts(`${LINK}?size=s or ${LINK}?size=l`), brand: null, brands: [] }
  const issues = checkLinks({ ...input, link: LINK })
  expect(issues.map(({ message }) => message)).toEqual(
    ['s', 'l'].map(
      (size) =>
        `The text links to fern.example/mug?size=${size} but the Link field goes to fern.example/mug.`,
    ),
  )
})

test('a brand’s ads link to one of its sites, or else to its usual page', () => {
  expect(brandLinkFor(FERN, ['https://old.example', ' fern.example/mug '])).toBe(LINK)
  const withUsual = { ...FERN, defaultLink: 'https://fern.example/all' }
  expect(brandLinkFor(withUsual, ['https://old.example'])).toBe('https://fern.example/all')
  expect(brandLinkFor(FERN, [])).toBe('https://fern.example/')
  expect(brandLinkFor({ ...FERN, domains: [], allowedLinkDomains: [] }, [])).toBeNull()
})

const CONFIG: AdCopyConfig = {
  offer: '20% off',
  hookMax: 30,
  headlineMax: 10,
  descriptionMax: 10,
  banned: [{ label: 'other makers', terms: ['factory'] }],
  vocabulary: [{ product: ['candle'], never: ['wax'], note: 'Say candle.' }],
  brands: [],
}
const SAID = '20% off'

test.each<[text: string, messages: string[], product?: string, brand?: Partial<AdBrand>]>([
  [`${SAID}, see https://fern.example/mug now`, []],
  [
    `A first line that is much too long\n${SAID}`,
    ['The first line is 34 characters; a hook reads best under 30.'],
  ],
  [`Thirty characters {link} and no more.\n${SAID}`, []],
  ['Good mugs', ['No offer: neither the text, the headline nor the description says 20% off.']],
  [
    `${SAID} until May 5`,
    ['A deadline reads better in words ("Ends tonight") than as a date ("May 5").'],
  ],
  [`${SAID}, may 5 of you`, []],
  [`${SAID} 24/7, 1/2 empty`, []],
  [
    `${SAID} to 12/24`,
    ['A deadline reads better in words ("Ends tonight") than as a date ("12/24").'],
  ],
  [
    `${SAID} to 24/12`,
    ['A deadline reads better in words ("Ends tonight") than as a date ("24/12").'],
  ],
  [`${SAID} 100% good`, []],
  [`${SAID}, not 30 %`, ['The only offer is 20% off.']],
  [`${SAID}, now $ 12`, ['No prices in the copy.']],
  [`${SAID}. No Factory`, ['“Factory”: we never mention other makers.']],
  [`${SAID} of wax`, ['Say candle.'], 'Amber candle'],
  [`${SAID} of wax`, [], 'Amber mug'],
  [`${SAID}\nTake it home`, ['The call to action does not name the item (mug).'], 'Stone mug'],
  [`${SAID}\nTake the mugs home`, [], 'Stone mug'],
  [`${SAID}! ❤ 🎉`, ['Fern Home only uses ❤️. Fern Home never uses “!”.']],
  [`${SAID} ❤`, []],
  [`${SAID} 🎉!`, [], undefined, { emoji: null, noExclamation: false }],
  [`${SAID}, cheap (really)`, ['Fern Home never says “cheap (really)”.']],
  [`${SAID}, cheap`, []],
  // The product's name may contain a banned word, but the rule about lower case applies to it too.
  [
    `${SAID} Stone mug`,
    ['Fern Home writes in lower case.'],
    'Stone mug',
    { lowercase: true, banned: ['stone'] },
  ],
])('%j', (text, messages, product = '', brand = {}) => {
  const issues = lintAdCopy({
    texts: texts(text),
    product,
    brand: { ...FERN, ...brand },
    config: CONFIG,
  })
  expect(issues.map(({ message }) => message)).toEqual(messages)
})

test('headline and description have their own limits, and empty ones no issues', () => {
  const input = { texts: texts('', 'A long headline 👨‍👩‍👧', 'Just right'), product: null, brand: FERN }
  expect(lintAdCopy({ ...input, config: { ...CONFIG, offer: '' } })).toMatchObject([
    { id: 'too_long', message: 'The headline is 17 characters; the most is 10.' },
    { id: 'voice' },
  ])
})

test.each([
  ['Order here: ', ' while it lasts', 'Order here. while it lasts'],
  ['Look (', ') now', 'Look now'],
  ['Now!', '! Go', 'Now! Go'],
  ['See it', '.', 'See it.'],
  ['One\n\n', '\nTwo', 'One\n\nTwo'],
  ['', ', and then', 'and then'],
  ['One ', ' two', 'One two'],
])('%j and %j become %j', (before, after, whole) => expect(joined(before, after)).toBe(whole))
