import { expect, test } from 'vitest'
import { answerInGeneral } from './answer-in-general.ts'

test.each([
  ['A discount code of 50,-', 'DKK', 50, 'DKK'],
  ['A discount code of 50 kr', 'SEK', 50, 'SEK'],
  ['A voucher of $5', 'CAD', 5, 'CAD'],
  ['A voucher of 5 euros', 'CAD', 5, 'EUR'],
])(
  '“%s”, asked in a shop that sells in %s, takes off %d %s',
  (message, shopCurrency, amountOff, currency) => {
    const asked = { message, conversation: [], lanes: [], screens: [] }
    expect(answerInGeneral(asked, shopCurrency).card).toMatchObject({ amountOff, currency })
  },
)
