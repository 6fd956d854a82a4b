import { expect, test } from 'vitest'
import { drawText, lettersOf, setText } from './set-words.ts'

/** The pixels of a drawn text. */
function drawn(text: string, direction?: 'ltr' | 'rtl') {
  const context = new OffscreenCanvas(600, 120).getContext('2d')
  if (!context) throw new Error('No canvas')
  const box = { x: 0, y: 0, w: 600, h: 120 }
  const set = setText(context, text, lettersOf(0), box, { size: 60, align: 'left', stands: 'top' })
  drawText(context, direction ? { ...set, direction } : set, '#000', 9)
  return context.getImageData(0, 0, 600, 120).data
}

test.each(['50% הנחה היום', 'חצי מחיר!'])('"%s" runs from right to left', (text) => {
  expect(drawn(text)).toEqual(drawn(text, 'rtl'))
  expect(drawn(text)).not.toEqual(drawn(text, 'ltr'))
})

test('an English line runs from left to right', () => {
  expect(drawn('Half price!')).toEqual(drawn('Half price!', 'ltr'))
})

test.each([
  '毎日の「お茶」の時間を、もっと楽しくする手作りの湯のみです。家族や友だちへの贈りものにもどうぞ。',
  '手作りの湯のみは3,500円(税込)で、この“花”の絵と#贈りものの箱もついて、明日から1,200円(税込)です。',
  'แก้วเซรามิกทำมือใบนี้ทำให้กาแฟยามเช้าของคุณอร่อยขึ้นและเป็นของขวัญที่ดีสำหรับทุกคน',
])('a long line without spaces breaks like any other: “%s”', (text) => {
  const context = new OffscreenCanvas(600, 300).getContext('2d')
  if (!context) throw new Error('No canvas')
  const box = { x: 0, y: 0, w: 600, h: 300 }
  const placing = { size: 60, align: 'left', stands: 'top' } as const
  const { words, width, size } = setText(context, text, lettersOf(0), box, placing)
  expect(width).toBeLessThanOrEqual(box.w)
  expect(size).toBeGreaterThan(30)
  expect(words.map((word) => word.text).join('')).toBe(text)
  expect(words.filter((row) => /[「(“#\d]$/.test(row.text))).toEqual([])
})

test('a price below other words keeps its own line', () => {
  const context = new OffscreenCanvas(600, 300).getContext('2d')
  if (!context) throw new Error('No canvas')
  const box = { x: 0, y: 0, w: 600, h: 300 }
  const placing = { size: 60, align: 'left', stands: 'top' } as const
  const { words } = setText(context, 'Be mine\n$29', lettersOf(0), box, placing)
  const [be, mine, price] = words.map(({ y }) => y)
  expect(mine).toBe(be)
  expect(price).toBeGreaterThan(mine ?? 0)
})
