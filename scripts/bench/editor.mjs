/** Whether the editor keeps the screen's pace with many layers and captions. */
import { openApplication } from './open-application.mjs'
import { ms, print } from './print.mjs'
import { reportFrames } from './scroll.mjs'

const LAYERS = 20
const LINES = 60
const SECONDS = 8
const NAME = 'Everything at once'
/** Whole moves of the hand, each there and back. */
const SWEEPS = 6

const { page, control, close } = await openApplication()
await makeVersion()
await page.setViewportSize({ width: 1440, height: 900 })
await page.getByTestId('nav-library').click()
const tile = page.locator('[data-slot=media-tile]').filter({ hasText: NAME })
await tile.hover()
await tile.getByRole('button', { name: /^More for/ }).click()

const started = performance.now()
await page.getByRole('menuitem', { name: 'Open editor' }).click()
await page.locator(`[data-id=layer-${LAYERS - 1}]`).waitFor()
print(`Until ${LAYERS} layers and ${LINES} captions are open`, ms(performance.now() - started))
await page.waitForTimeout(2000)

await reportFrames('Playing', page, async () => {
  await page.keyboard.press('Space')
  await page.waitForTimeout(4000)
  await page.keyboard.press('Space')
})
const stage = await page.locator('video[aria-label]').boundingBox()
await reportFrames('Dragging a layer', page, () =>
  sweep(stage.x + stage.width * 0.3, stage.y + stage.height * 0.2, 80),
)
const zoom = page.getByRole('slider', { name: 'Zoom' })
const knob = await zoom.boundingBox()
await reportFrames('Zooming the timeline', page, () =>
  sweep(knob.x + knob.width / 2, knob.y + knob.height / 2, 40),
)
await close()

/** Presses, moves the pointer to and fro, and lets go where it began. */
async function sweep(x, y, width) {
  await page.mouse.move(x, y)
  await page.mouse.down()
  for (let step = 1; step <= SWEEPS * 30; step += 1) {
    await page.mouse.move(x + width * Math.sin((step * Math.PI) / 15), y)
  }
  await page.mouse.up()
}

/** A finished version with text, as full as a careful person would make it. */
async function makeVersion() {
  // The service draws no films here, and has one for what already has a finished version.
  const { items } = await ask('/api/library/assets?type=video&status=ready&first=100')
  const { textVersion } = items.find((item) => item.textVersion?.status === 'ready')
  const layers = Array.from({ length: LAYERS }, (_, at) => ({
    id: `layer-${at}`,
    item: 'stamp',
    start: 0,
    end: SECONDS,
    tr: at,
    k1: '#111111',
    k2: '#ffd44d',
    words: { offer: '25% off' },
    x: 10 + 35 * (at % 5),
    y: 40 + 90 * Math.floor(at / 5),
    nw: 186,
    nh: 186,
    minFont: 15,
    s: 1,
  }))
  const span = SECONDS / LINES
  const lines = Array.from({ length: LINES }, (_, at) => ({
    id: `line-${at}`,
    start: at * span,
    end: (at + 1) * span,
    text: `Line ${at + 1}`,
  }))
  const edits = {
    clips: [{ id: 'c0', in: 0, out: SECONDS }],
    caps: { style: 'box', k1: '#ffffff', k2: '#111111', fs: 30, y: 500, lines },
    crop: null,
  }
  const body = { name: NAME, layers, edits, duration: SECONDS }
  const { id } = await ask(`/api/library/assets/${textVersion.from}/text-versions`, body)
  await control('library/text', { id, status: 'ready' })
}

async function ask(path, body) {
  const init = body ? { method: 'POST', body } : {}
  const answer = await page.evaluate(([to, how]) => plivan.request(to, how), [path, init])
  if (answer.status >= 400) throw new Error(`${path}: ${JSON.stringify(answer.body)}`)
  return answer.body
}
