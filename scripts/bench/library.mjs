/** Measures whether a Library of thousands of items scrolls without lost frames or empty tiles. */
import { openApplication } from './open-application.mjs'
import { ms, print } from './print.mjs'
import { reportScroll, SPEEDS } from './scroll.mjs'

const ITEMS = 10_000

const { page, control, close } = await openApplication()
await control('library/fill', { count: ITEMS })
await page.setViewportSize({ width: 1440, height: 900 })

const started = performance.now()
await page.getByTestId('nav-library').click()
await page.locator('[data-tile] img').first().waitFor()
print(
  `${ITEMS} items, from the press on the rail to the first picture`,
  ms(performance.now() - started),
)

const more = page.getByRole('button', { name: /^Show more/ })
while (!(await more.isVisible())) await toEnd()
await measure('The pages that load by themselves')

const pressing = performance.now()
while (await more.isVisible()) {
  await more.click()
  await page.locator('ul[aria-busy=false]').waitFor()
}
print('Opening all other pages, one after another', ms(performance.now() - pressing))
await measure(`All ${ITEMS} items`)

// The best that this machine can do: a bare page of the same height.
const height = await page.evaluate("document.querySelector('main').scrollHeight")
await page.goto('about:blank')
await page.setContent(`<main style="height:100vh;overflow:auto"><div style="height:${height}px">`)
for (const [how, speed] of Object.entries(SPEEDS)) {
  await reportScroll(`A bare page, ${how}`, page, speed)
}
await close()

async function toEnd() {
  await page.evaluate("document.querySelector('main').scrollTop = 1e9")
  await page.waitForTimeout(50)
}

async function measure(what) {
  for (const [how, speed] of Object.entries(SPEEDS)) {
    await page.evaluate("document.querySelector('main').scrollTop = 0")
    await page.waitForTimeout(1000)
    await reportScroll(`${what}, ${how}`, page, speed)
    print('  until every picture in sight is there', ms(await untilDrawn()))
  }
}

/** The time from the end of the scrolling until every tile has loaded its picture. */
async function untilDrawn() {
  const from = performance.now()
  await page.waitForFunction(() =>
    [...document.querySelectorAll('[data-tile] img')].every(({ complete }) => complete),
  )
  return performance.now() - from
}
