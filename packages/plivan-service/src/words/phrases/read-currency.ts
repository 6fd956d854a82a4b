import { moneyAsWritten, sumsIn } from '@plivan/contract/money.ts'
import type { About, Reader } from '../pieces.ts'
import { means } from '../senses.ts'

/**
 * Returns the last price in the currency that some words name, such as "pounds" or "Aussie
 * dollars".
 */
function moneyAt(at: number, { senses, lastSum }: About) {
  const [first, second] = senses.slice(at, at + 2)
  return [[first, second], [first]].flatMap((words) => {
    const named = `${lastSum} ${words.map((sense) => sense?.plain).join(' ')}`
    const [money] = sumsIn(named)
    return money?.written === named
      ? [{ to: at + words.length, price: moneyAsWritten(money.sign + money.sum, '') }]
      : []
  })[0]
}

/** "In pounds" and "sorry, it’s dollars, not euros" give the currency of the last price. */
export const readCurrency: Reader = (at, about) => {
  const { senses, lastSum, isOrder } = about
  const money = lastSum && !isOrder ? moneyAt(at, about) : undefined
  if (!money) return undefined
  return means(senses[at - 1], 'refuse', 'isNot')
    ? { to: money.to, says: [{ is: 'talk' }] }
    : { to: money.to, says: [{ is: 'offer', offer: { price: money.price } }] }
}
