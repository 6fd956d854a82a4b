import { expect, test } from 'vitest'
import { headlineOf, priceWords, withoutStruck } from '../orders/offer.ts'
import { NOT_LISTED } from '../orders/product-callings.ts'
import { readRequest } from '../orders/read-request.ts'

test.each([
  ['A picture for Black Friday with 30% off', { occasion: 'Black Friday', saved: '30% off' }],
  ['Everything 20 % off', { saved: '20% off' }],
  ['A picture for our January sale', { occasion: 'January sale' }],
  ['A picture with the price $49 struck through', { oldPrice: '$49' }],
  ['A picture: price $49, was $79.50', { price: '$49', oldPrice: '$79.50' }],
  ['Now €1,200 instead of €1,500.', { price: '€1,200', oldPrice: '€1,500' }],
  ['One video please, $30 instead of $40.', { price: '$30', oldPrice: '$40' }],
  ['It was 1.299 kr, now 999 kr', { price: '999 kr', oldPrice: '1.299 kr' }],
  ['1.599 kr but on sale for 1.299 kr', { price: '1.299 kr', oldPrice: '1.599 kr' }],
  ['The price went from $76 to $59', { price: '$59', oldPrice: '$76' }],
  ['A picture of the mug, $18', { price: '$18' }],
  ['A picture of a mug called Luna for $18', { price: '$18' }],
  ['A picture of a mug called Luna $18', { price: '$18' }],
  ['A video of our coffee, $16 a bag', { price: '$16' }],
  ['A video of our coffee, $10 a day', {}],
  ['A picture of the mug for 1.299,- kr', { price: '1.299,- kr' }],
  ['A picture of the mug, was 199 kr, now 149', { price: '149 kr', oldPrice: '199 kr' }],
  ['The price is 99,-', { price: '99,-' }],
  ['A picture of the mug with its name and price', { isPriceShown: true }],
  ['A picture of the mug with a price on it', { isPriceShown: true }],
  [
    'The mug with the price. Free shipping over $50.',
    { isPriceShown: true, deal: 'free shipping over $50' },
  ],
  ['A picture of the mug with the new price', { isPriceShown: true }],
  ['Use the new price', { isPriceShown: true }],
  ['A bit slower please, and write the price', { isPriceShown: true }],
  ['Write our price in red', { isPriceShown: true }],
  ['Could you write what it costs?', { isPriceShown: true }],
  ['Don’t forget to write the price', { isPriceShown: true }],
  ['Do not write the price', {}],
  ['A picture of the mug, no need to write the price', {}],
  ['A picture of the mug that says “Be mine” and the price', { isPriceShown: true }],
  ['A picture of the mug, text “Be mine”, price too', { isPriceShown: true }],
  ['The picture should have the price on it.', { isPriceShown: true }],
  ['A picture of the mug. The price should be on it.', { isPriceShown: true }],
  ['It should not have the price on it', {}],
  ['Make the text smaller and the price on it bigger', {}],
  ['Remove the text “Be mine” and the price', {}],
  ['It says “Be mine” and the price is wrong', {}],
  ['A picture of the mug without the price', {}],
  ['A picture of the mug, do not show the new price', {}],
  ['Show me the price first', {}],
  ['A picture of the mug with “$15” on it', {}],
  ['A picture of the mug with the price “$15”', {}],
  ['A picture of the mug with the price “only $15”', {}],
  ['A picture of the mug with the sale price', {}],
  ['A picture of the mug with the discount price', {}],
  ['The mug with the original price crossed out and 20% off', { saved: '20% off' }],
  ['The price is $1.5k', {}],
  ['It should say “Now $10”', {}],
  ["A picture for Mother's Day", { occasion: 'Mother’s Day' }],
  ['Made of 100% wool', {}],
  ['A mug picture $18', { price: '$18' }],
  ['A video for my new lavender soap 9€', { price: '9€' }],
  ['A video for our customers over $50', {}],
  ['A video of the mug for my small budget of $50', {}],
  ['A video of the mug. My budget’s $50', {}],
  ['Two videos of the mug. its 18 dollars', { price: '$18' }],
  ['A video of the mug and its $5 saucer', {}],
  ['A video of the mug. Shipping is $5.', {}],
  ['A video of the mug, 2 for $35', { deal: '2 for $35' }],
  ['A video of the mug, 4 for only $70', { deal: '4 for only $70' }],
  ['A video of our dinner for 2 for $35', { price: '$35' }],
  ['A picture of the boots in size 38 for $90', { price: '$90' }],
  ['Two pictures, one for $18', { price: '$18' }],
  ['$18 instead, please', { price: '$18' }],
  ['It should say $18, not $22', { price: '$18' }],
  ['A picture for mothers day', { occasion: 'Mother’s Day' }],
  ['A video of our caramels. They’re €8.50 a box and made here', { price: '€8.50' }],
  ['Gel nails 35€ new customers only, a video', { deal: '35€ new customers only' }],
  ['It is called Silk, 18 euros for 250 ml', { price: '€18' }],
  ['£5.50 each or 3 for £15', { price: '£5.50', deal: '3 for £15' }],
  ['Earrings, 30 dollars a pair', { price: '$30' }],
  ['They were €15 so now €12', { price: '€12', oldPrice: '€15' }],
  ['It’s $64, I’d go down to $50', { price: '$50', oldPrice: '$64' }],
  ['The mug is $24, we lower it to $20', { price: '$20', oldPrice: '$24' }],
  ['£12 for a whole one, £2.80 a slice', { price: '£12' }],
  ['A cheesecake, £2.80 a slice', { price: '£2.80' }],
  ['An ad for turkeys, from £45', { price: 'from £45' }],
  ['A video of my earrings, from $20 to $40', {}],
  ['A video of my earrings, from 499 kr to 1.299 kr', {}],
  ['Handmade knives from £85, sharpening is £10', { price: 'from £85' }],
  ['A clip, £18. The old price was £24', { price: '£18', oldPrice: '£24' }],
  ['£3.50 each. Can the 4 for £12 be on there?', { price: '£3.50' }],
  ['A video of my honey. Two sizes, £5 and £8', {}],
  ['A video of the mug, delivery costs $4', {}],
  ['Can you make a video for $20?', {}],
])('“%s” says %j about the price or the offer', (request, offer) => {
  const products = [{ slug: 'mug', name: 'Mug' }]
  expect(readRequest(request, { products }).offer).toEqual(offer)
})

test.each([
  ['It should say “$18”, not “$22”', { price: '$18' }, 'mug'],
  ['It should say $18, not $22.00', { price: '$18' }, 'mug'],
  ['The mug costs $20, the lamp $118', { price: '$20' }, undefined],
])('“%s” in a plan for two products says %j of the %s', (note, price, product) => {
  const products = [
    { slug: 'lamp', name: 'Lamp', price: '$118' },
    { slug: 'mug', name: 'Mug', price: '$22' },
  ]
  const jobs = products.map(({ slug }) => ({ media: 'video' as const, count: 1, product: slug }))
  const { offer, wishes, about } = readRequest(note, { products, earlier: { isOpen: true, jobs } })
  expect({ offer, wishes, about }).toEqual({ offer: price, wishes: {}, about: product })
})

test.each([
  ['Change the price to 36', { price: '€36' }],
  ['Sorry, 45 not 49', { price: '€45' }],
  ['Change 49 to 45', { price: '€45' }],
  ['30 not 15', {}],
  ['It was 70 and now it is 49', { price: '€49', oldPrice: '€70' }],
  ['Price is 80 after the discount, was 100', { price: '€80', oldPrice: '€100' }],
  ['It was 60 before', { oldPrice: '€60' }],
  ['It was 15 before, make it 20', {}],
  ['They used to be 80', { oldPrice: '€80' }],
  ['Normal price is 80 so now its 49', { price: '€49', oldPrice: '€80' }],
  ['It’s 45 now', { price: '€45' }],
  ['Make it 290', { price: '€290' }],
  ['Make it 25', {}],
  ['Sorry, it’s dollars, not euros', { price: '$49' }],
  ['Square please', {}],
  ['Salmon bites, 7.50 a bag', { price: '€7.50' }],
  ['A phone case, 9.99', { price: '€9.99' }],
  ['The doors open at 7.30', {}],
  ['Price is € 7,95 for 250 grams', { price: '€ 7,95' }],
  ['So $28 a month', { price: '$28 a month' }],
  ['Aussie dollars not us', { price: '49 AUD' }],
  ['45 but 30 this week', { price: '€30', oldPrice: '€45', until: 'this week' }],
])('in a chat that has named the price €49, “%s” means %j', (request, offer) => {
  expect(readRequest(request, { products: [], told: ['€49'] }).offer).toEqual(offer)
})

test.each([
  ['Resistance bands, set of 5 for 24,99', [], { deal: 'set of 5', price: '24,99' }],
  ['A backpack, was 120 now 79 euro. Need a reel', [], { price: '€79', oldPrice: '€120' }],
  ['Chairs, down from 89 to 59 pounds', [], { price: '£59', oldPrice: '£89' }],
  ['A wallet, 59 down from 79 dollars', [], { price: '$59', oldPrice: '$79' }],
  [
    'They’re 58 but on sale for 45 till Sunday',
    [],
    { price: '45', oldPrice: '58', until: 'till Sunday' },
  ],
  ['Cushions, set of 5 at 899', [], { deal: 'set of 5', price: '899' }],
  ['Boots in size 42, on sale for 30 this week', [], { price: '30', until: 'this week' }],
  ['Monsteras, 25 each, they were 35', [], { price: '25', oldPrice: '35' }],
  ['A starter kit 12.99 (normally 16.99)', [], { price: '12.99', oldPrice: '16.99' }],
  ['Make three videos of it, 10 each', [], {}],
  ['In pounds', ['24,99'], { price: '£24,99' }],
  ['Sorry, 22 not 24,99', ['24,99'], { price: '22' }],
  ['It costs 22', ['24,99', 'I sell in euros, shipping is €5'], { price: '€22' }],
])('a price in “%s” gets no currency that the chat has not named', (request, told, offer) => {
  expect(readRequest(request, { products: [], told }).offer).toEqual(offer)
})

test.each([
  ['The mug costs $20, the lamp $118', { mug: '$20', lamp: '$118' }],
  ['The mug and the lamp cost $20, the vase $64', { mug: '$20', lamp: '$20', vase: '$64' }],
  ['The mug was $22 and is now $20, the lamp $99', { mug: '$20', lamp: '$99' }],
  ['A video of the mug and one of the lamp, $20', {}],
  ['A video of the mug, was $22, now $20, and one of the lamp', { mug: '$20' }],
  ['A video of the mug for $20 and one of the lamp, $99', { mug: '$20', lamp: '$99' }],
  ['A video of the mug, $5 shipping, and one of the lamp', {}],
  ['The mug and the lamp for $20 each, a video of each', { mug: '$20', lamp: '$20' }],
  ['Mug + lamp for $120, a video', {}],
  ['A video of this for $20 and one of the lamp', { [NOT_LISTED]: '$20' }],
  ['$20 for the mug, $118 for the lamp. A video of each', { mug: '$20', lamp: '$118' }],
  ['$20 for the mug. A video of it and one of the lamp', { mug: '$20' }],
  ['Videos of the $20 mug, $118 lamp', { mug: '$20', lamp: '$118' }],
])('“%s” gives each product its own price: %j', (request, each) => {
  const products = [
    { slug: 'lamp', name: 'Lamp', price: '$118' },
    { slug: 'mug', name: 'Mug', price: '$22' },
    { slug: 'vase', name: 'Vase', price: '$60' },
  ]
  const { prices } = readRequest(request, { products })
  expect(Object.fromEntries(prices.map(({ about, price }) => [about, price]))).toEqual(each)
})

test.each([
  ['A picture of the mug, 20% off until Sunday', '20% off until Sunday'],
  ['A picture of the mug, 20% off this weekend', '20% off this weekend'],
  ['20% off everything this weekend. A picture of the mug', '20% off this weekend'],
  ['We take 20% off the mug until May 5. A picture, please', '20% off until May 5'],
  ['A picture of the mug, 2 for 50 euro', '2 for 50 euro'],
  ['A video of the mug for Christmas, order by 20 December', 'Christmas: order by 20 December'],
  ['A picture of the mug, buy 2 get 1 free', 'Buy 2 get 1 free'],
  ['A video of the mug, free shipping this week', 'Free shipping this week'],
  ['A picture of the mug, free shipping over 500 kr', 'Free shipping over 500 kr'],
  ['Half price mugs, only 5 left. A video till the 24th', 'Half price, only 5 left'],
  ['A video of the mug for £9, sale ends sunday', 'Sale ends Sunday'],
  ['The mug, 3 for 15 instead of 18', '3 for 15 instead of 18'],
  ['The mug, 20% off, only 3 left, until Monday', '20% off until Monday, only 3 left'],
  ['The mug, 20% off, FREE SHIPPING', '20% off, FREE SHIPPING'],
  ['We have a sale on Saturday. A picture of the mug', 'Sale on Saturday'],
  ['The mug, I have only 3 videos left', ''],
  ['The mug, 2 videos for $20', ''],
  ['The mug is not 20% off until Sunday', ''],
  ['The mug, I need it by Friday', ''],
])('“%s” puts “%s” beside a price', (request, words) => {
  const { offer } = readRequest(request, { products: [{ slug: 'mug', name: 'Mug' }] })
  expect(headlineOf(offer)).toBe(words)
})

test.each([
  ['Mug + lamp for $120, a video', 'mug + lamp for $120'],
  ['A picture of the mug and the lamp for $120', 'mug and the lamp for $120'],
  ['The mug, the lamp and the vase for $150, one picture', 'mug, the lamp and the vase for $150'],
  ['The mug and the lamp together for $120, a picture', 'mug and the lamp together for $120'],
  ['Mug & lamp bundle $120, a video', 'mug & lamp bundle $120'],
  ['Both for $120. A picture of the mug and the lamp', 'both for $120'],
])('“%s” is a price for all together, not for each', (request, deal) => {
  const products = ['Mug', 'Lamp', 'Vase'].map((name) => ({ slug: name.toLowerCase(), name }))
  const { offer, prices } = readRequest(request, { products })
  expect({ offer, prices }).toEqual({ offer: { deal }, prices: [] })
})

test.each([
  'Two pictures of the mug, one with the price, one without',
  'A picture of the mug with the price and one without it',
  'Two pictures of the mug, one with the price, the other without the price',
])('“%s” shows the price on one of two', (request) => {
  const { jobs, offer } = readRequest(request, { products: [{ slug: 'mug', name: 'Mug' }] })
  const each = [{}, { price: '' }]
  expect({ jobs, offer }).toEqual({
    jobs: [{ media: 'image', count: 2, product: 'mug', each }],
    offer: { isPriceShown: true },
  })
})

test('an old price is struck through, and never stands alone', () => {
  const words = priceWords({ oldPrice: '$79' }, '$49')
  expect(words).toBe('$\u03367\u03369\u0336 $49')
  expect(withoutStruck(words)).toBe('$49')
  expect(priceWords({ oldPrice: '$79' }, '')).toBe('')
})

test.each([
  ['A video of the mug, 20% off for members', { deal: '20% off for members' }],
  ['A video of the mug, 10% off with code MUG10', { deal: '10% off with code MUG10' }],
  ['Spend $50 and get 10% off. A video of the mug', { deal: 'spend $50 and get 10% off' }],
  ['A video of the mug, $28 ($25 for members)', { price: '$28', deal: '$25 for members' }],
  ['A video of the mug members get 20% off', {}],
  ['A video of the mug, no free shipping', {}],
  ['A video of the mug, reduced by 20%', { saved: '20% off' }],
  ['It costs me $9 to make the mug. A video of it', {}],
  ['We donate $5 of each mug. A video of it', {}],
])('“%s” does not promise everybody what only some get: %j', (request, offer) => {
  const products = [{ slug: 'mug', name: 'Mug' }]
  expect(readRequest(request, { products }).offer).toEqual(offer)
})
