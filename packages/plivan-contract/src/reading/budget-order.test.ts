import { expect, test } from 'vitest'
import { readBudgetOrder } from './budget-order.ts'

const CAMPAIGNS = [
  'Gift boxes',
  'Candles for evenings',
  'Discount week',
  'Stop the scroll',
  'Bath and kitchen',
  'Ceramics, Europe',
  // The word before the comma does not identify a campaign.
  'Friday, late',
  'ספל קרמיקה 350 מ"ל',
  'Daily budget test',
  'Krus “Blåbær” 350 ml',
].map((name) => ({ name }))
const read = (text: string) => readBudgetOrder(text, CAMPAIGNS)

test.each([
  ['Could you please set Gift boxes to 50 dollars a day', 'Gift boxes'],
  ['raise budgte of gift boxes by 10%', 'Gift boxes'],
  ['Set the candles campaign to fifty a day', 'Candles for evenings'],
  ['Set Discount week to $15', 'Discount week'],
  ['Set Stop the scroll to $25 a day', 'Stop the scroll'],
  ['cut Gift boxes in half', 'Gift boxes'],
  ['Raise Bath & kitchen to 20', 'Bath and kitchen'],
  ['Set ceramics to $30 a day', 'Ceramics, Europe'],
  ['Set candles to 300 kr. a day', 'Candles for evenings'],
  ['Lower the budget of krus by 50 kr', 'Krus “Blåbær” 350 ml'],
  ['Set ספל קרמיקה to ₪300 a day', 'ספל קרמיקה 350 מ"ל'],
])('every word of “%s” is understood', (text, name) => {
  expect(read(text)).toMatchObject({ campaigns: [{ name }], isWhole: true, unread: [] })
})

test.each([
  ['Raise Gift boxes to $60 until Friday', 'until friday'],
  ['Raise Gift boxes to $60 in May', 'may'],
  ['Set Gift boxes to $350 a week', 'week'],
  ['Don’t raise the budget of Gift boxes', "don't"],
  ['If sales are good, raise Gift boxes to $60', 'if sales are good'],
  ['Tomorrow lower Gift boxes to $20', 'tomorrow'],
  ['Set Gift boxes to $60 on weekends', 'weekends'],
  ['Set Gift boxes to $50 for now', 'for now'],
  ['Never raise Gift boxes above $50', 'never'],
  ['Set Lamps to 300 kr. a day', 'lamps'],
])('“%s” changes nothing: “%s” is not understood', (text, unread) => {
  expect(read(text)).toMatchObject({ isWhole: true, unread: expect.arrayContaining([unread]) })
})

test.each([
  'What happens if I raise Gift boxes to $100?',
  'Make a discount code of 10%',
  'How much did Gift boxes cost?',
  'Hello',
])('“%s” is not an order to change a budget', (text) => {
  expect(read(text)?.isWhole ?? false).toBe(false)
})

test.each(['Raise the budget in the evenings to $60', 'Set the daily budget to $60'])(
  '“%s” names no campaign',
  (text) => expect(read(text)?.campaigns).toEqual([]),
)

test('adding a video to a campaign is not read as a budget change', () => {
  expect(read('Add my newest video to Gift boxes')).toBeUndefined()
})

test('a reply without the campaign or the amount is not a complete order', () => {
  expect(read('make it 30 instead')).toMatchObject({ campaigns: [], isWhole: false, unread: [] })
  expect(read('no wait, 35')).toMatchObject({ isWhole: false, unread: [] })
  expect(read('Gift boxes')).toMatchObject({ campaigns: [{ name: 'Gift boxes' }], isWhole: false })
})
