/** Measures whether the editor keeps the screen's frame rate with many layers and captions. */
import { openApplication } from './open-application.mjs'
import { middleOf, ms, print } from './print.mjs'
import { reportFrames } from './scroll.mjs'

const LINES = 60
const SECONDS = 8
const PLAY_MS = 4000
/** How often the pointer moves back and forth. */
const SWEEPS = 6

const UNDO_AND_REDO = Array.from({ length: 6 }, (_, at) =>
  at % 2 ? 'Control+Shift+z' : 'Control+z',
)

/** A realistic mix of text looks: most animate in and then stop, some never stop. */
const MIX = [
  ['diecut', 'bigword', 'label.ln', 'tiktok', 'strong'],
  ['stack.lab', 'background', 'glass.bar', 'poll.link', 'notif.bn'],
  ['typewriter', 'curve', 'echo', 'blurin.sm', 'vlog.tt'],
  ['countdown', 'holo', 'stamp', 'puffy', 'band.bottom'],
].flat()
/** The look that costs the most to draw: its rim never stops turning. */
const ALL_TURNING = MIX.map(() => 'stamp')

const { page, control, close } = await openApplication()
await page.setViewportSize({ width: 1440, height: 900 })
const video = page.locator('video[aria-label]')

await makeVersion('Everything at once', MIX)
await makeVersion('Everything turns', ALL_TURNING)
const opened = await openEditor('Everything at once')
print(`Until ${MIX.length} layers and ${LINES} captions are open`, ms(opened))

await reportFrames('Playing', page, play)
await reportBareVideo()
const stage = await video.boundingBox()
const [x, y] = [stage.x + stage.width * 0.3, stage.y + stage.height * 0.2]
await reportFrames('Dragging a layer', page, () => sweep(x, y, 80))
const zoom = page.getByRole('slider', { name: 'Zoom' })
const knob = await zoom.boundingBox()
await reportFrames('Zooming the timeline', page, () =>
  sweep(knob.x + knob.width / 2, knob.y + knob.height / 2, 40),
)

await page.locator(`[data-bar=layer-0]`).click()
await page.getByRole('textbox', { name: 'Offer' }).focus()
print('Until a typed letter is drawn', ms(await pressAll('abcdefghij')))
await page.locator('#text-editor-stage').focus()
print('Until an undo or redo is drawn', ms(await pressAll(UNDO_AND_REDO)))

// Changes the address first, because the reload would open the same editor again.
await page.evaluate(() => history.replaceState(null, '', '#/library'))
await page.reload()
await openEditor('Everything turns')
await reportFrames('Playing, with every layer turning', page, play)
await close()

async function play() {
  await page.keyboard.press('Space')
  await page.waitForTimeout(PLAY_MS)
  await page.keyboard.press('Space')
  const reached = await video.evaluate(({ currentTime }) => currentTime)
  if (reached < PLAY_MS / 2000) throw new Error(`The video only played to ${reached} s`)
}

/** Measures the same video without the editor: the best that this machine can do at the moment. */
async function reportBareVideo() {
  await video.evaluate((edited) => {
    const bare = document.createElement('video')
    bare.id = 'bare'
    bare.src = edited.currentSrc
    const { left, top, width, height } = edited.getBoundingClientRect()
    const place = { left, top, width, height }
    for (const [side, px] of Object.entries(place)) bare.style[side] = `${px}px`
    bare.style.position = 'fixed'
    const sheet = document.createElement('style')
    // Hides the editor without restarting its animations.
    sheet.textContent = 'body > :not(#bare) { content-visibility: hidden }'
    bare.append(sheet)
    document.body.append(bare)
  })
  const bare = page.locator('#bare')
  await reportFrames('The same video alone', page, async () => {
    await bare.evaluate((element) => element.play())
    await page.waitForTimeout(PLAY_MS)
  })
  await bare.evaluate((element) => element.remove())
}

/** Drags back and forth, and releases the pointer where the drag started. */
async function sweep(fromX, fromY, width) {
  await page.mouse.move(fromX, fromY)
  await page.mouse.down()
  for (let step = 1; step <= SWEEPS * 30; step += 1) {
    await page.mouse.move(fromX + width * Math.sin((step * Math.PI) / 15), fromY)
  }
  await page.mouse.up()
}

/** The median time from a key press to the frame that shows its effect. */
async function pressAll(keys) {
  await page.evaluate(() => {
    window.keyTimes = []
    removeEventListener('keydown', window.timeKey, { capture: true })
    window.timeKey = ({ key, timeStamp }) => {
      // Control and Shift fire events of their own.
      if (key.length > 1) return
      requestAnimationFrame(() => setTimeout(() => keyTimes.push(performance.now() - timeStamp)))
    }
    addEventListener('keydown', window.timeKey, { capture: true })
  })
  for (const key of keys) {
    await page.keyboard.press(key)
    await page.waitForTimeout(200)
  }
  return middleOf(await page.evaluate('keyTimes'))
}

async function openEditor(name) {
  await page.getByTestId('nav-library').click()
  const tile = page.locator('[data-slot=media-tile]').filter({ hasText: name })
  await tile.hover()
  await tile.getByRole('button', { name: /^More for/ }).click()
  const started = performance.now()
  await page.getByRole('menuitem', { name: 'Open editor' }).click()
  await page.locator(`[data-id=layer-${MIX.length - 1}]`).waitFor({ state: 'attached' })
  await page.getByRole('button', { name: 'Play', exact: true }).click({ trial: true })
  const took = performance.now() - started
  // Lets the timeline's pictures load.
  await page.waitForTimeout(2000)
  return took
}

/** Creates a finished text version with one layer per look and a full set of captions. */
async function makeVersion(name, looks) {
  // The service renders no films here, so this needs a video that already has a finished text
  // version.
  const { items } = await ask('/api/library/assets?type=video&status=ready&first=100')
  const { textVersion } = items.find((item) => item.textVersion?.status === 'ready')
  const layers = looks.map((item, at) => ({
    id: `layer-${at}`,
    item,
    start: 0,
    end: SECONDS,
    tr: at,
    k1: '#111111',
    k2: '#ffd44d',
    words: {
      shop: 'Fern & Ember',
      site: 'fernandember.com',
      line: 'New mugs',
      offer: '25% off',
      sentence: '25% off all mugs',
      hook: 'Look at this',
      code: 'MUG25',
      price: '$24',
      event: 'The spring sale',
      band: 'Spring sale',
    },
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
  const body = { name, layers, edits, duration: SECONDS }
  const { id } = await ask(`/api/library/assets/${textVersion.from}/text-versions`, body)
  await control('library/text', { id, status: 'ready' })
}

async function ask(path, body) {
  const init = body ? { method: 'POST', body } : {}
  const answer = await page.evaluate(([to, how]) => plivan.request(to, how), [path, init])
  if (answer.status >= 400) throw new Error(`${path}: ${JSON.stringify(answer.body)}`)
  return answer.body
}
