/** Measures how thousands of chats and events slow the window down, and how fast they reach it. */
import { expect } from '@playwright/test'
import { openApplication } from './open-application.mjs'
import { middleOf, ms, print } from './print.mjs'

const CHATS = 5000
const BURST = 10_000
const SINGLE_EVENTS = 40

const { page, control, close } = await openApplication()
const waiting = page.getByTestId('nav-count-tasks')
await waiting.waitFor()
await control('tickets/hurry')

/** The time from a change on the server until the rail counts that many more chats. */
async function untilShown(change, more = 1) {
  const wanted = numberIn(await waiting.textContent()) + more
  const started = performance.now()
  await change()
  await expect
    .poll(async () => numberIn(await waiting.textContent()), { intervals: [10], timeout: 60_000 })
    .toBeGreaterThanOrEqual(wanted)
  return performance.now() - started
}

/** Reads a number that may have thousands separators. */
const numberIn = (text) => Number(text.replace(/\D/g, ''))

await page.evaluate(() => {
  window.delays = []
  window.unsubscribe = window.plivan.activity.subscribe(0, ({ kind, event, data }) => {
    if (kind === 'message' && event === 'message') {
      window.delays.push(Date.now() - Date.parse(JSON.parse(data).at))
    }
  })
})
await page.waitForTimeout(500)
for (let sent = 0; sent < SINGLE_EVENTS; sent += 1) {
  await control('tickets/burst', { count: 1 })
  await page.waitForTimeout(10)
}
await page.waitForTimeout(200)
const delays = await page.evaluate('unsubscribe(), delays')
print('From a server event to the page, median', ms(middleOf(delays)))
print('  worst case', ms(Math.max(...delays)))
const fileChat = () => control('tickets/state', { state: 'plan' })
print('From a new chat to the count on the rail', ms(await untilShown(fileChat)))

print(
  `${CHATS} chats filed, until the rail counts them`,
  ms(await untilShown(() => control('tickets/many', { count: CHATS }), CHATS)),
)
const read = await page.evaluate(async () => {
  const started = performance.now()
  const { body } = await window.plivan.request('/api/tickets')
  return { took: performance.now() - started, size: JSON.stringify(body).length }
})
print('  one read of the whole board', `${ms(read.took)}, ${(read.size / 1e6).toFixed(1)} MB`)

await page.evaluate(() => {
  window.longest = 0
  let last = performance.now()
  const watch = (now) => {
    window.longest = Math.max(window.longest, now - last)
    last = now
    requestAnimationFrame(watch)
  }
  requestAnimationFrame(watch)
})
// Measured in the page, because Playwright's own calls would wait in a queue.
await page.evaluate(() => {
  addEventListener(
    'click',
    ({ timeStamp, target }) => {
      const item = target.closest('a')
      const look = (now) => {
        if (item.ariaCurrent !== 'page') requestAnimationFrame(look)
        else window.answered = now - timeStamp
      }
      requestAnimationFrame(look)
    },
    true,
  )
})
const places = {}
for (const area of ['home', 'library']) {
  const { x, y, width, height } = await page.getByTestId(`nav-${area}`).boundingBox()
  places[area] = [x + width / 2, y + height / 2]
}

/** The time from a press on the rail until its item is drawn as selected. */
async function press(area, before = async () => {}) {
  await page.evaluate('answered = undefined')
  await before()
  await page.mouse.click(...places[area])
  return (await page.waitForFunction(() => window.answered)).jsonValue()
}

await press('library')
print('A press on the rail', ms(await press('home')))
const burst = () => control('tickets/burst', { count: BURST })
print(`  right after ${BURST} events at once`, ms(await press('library', burst)))
await page.waitForTimeout(3000)
print('  longest time without a new frame', ms(await page.evaluate('longest')))

await close()
