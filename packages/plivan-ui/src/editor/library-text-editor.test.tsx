import { MemoryRouter } from 'react-router'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { useOpenTextEditor } from '../library/entry/open-text-editor.ts'
import { libraryItemOf } from '../testing/library-items.ts'
import { answer, installServer, refusal } from '../testing/stand-in-bridge.ts'
import { LibraryTextEditor } from './library-text-editor.tsx'

const pictureOf = (height: number) =>
  `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" width="1080" height="${height}"/>`,
  )}`
const look = { start: 0, end: 5, k1: '#ff0000', k2: '#ffffff', words: { offer: '25% off' } }
const size = { nw: 100, nh: 100, minFont: 40, s: 1 }
const layers = [
  { ...look, ...size, id: 'low', item: 'stamp', x: 20, y: 60 },
  { ...look, ...size, id: 'high', item: 'diecut', x: 80, y: 60 },
]

const VERSIONS = [1, 2].map((version) => ({
  version,
  url: pictureOf(version === 1 ? 1920 : 1080),
  thumbnailUrl: null,
  createdAt: '2026-01-01T00:00:00Z',
  createdBy: null,
  current: false,
}))
const open = (version: number, texts = layers) =>
  render(
    <LibraryTextEditor
      assetId="poster"
      state={{ from: 'card_menu', layers: texts }}
      listed={VERSIONS.filter((used) => used.version === version).map(({ url }) =>
        libraryItemOf('poster', { media: 'image', version, url, versions: VERSIONS }),
      )}
      onLeave={() => {}}
      onSaved={() => {}}
    />,
    { wrapper: MemoryRouter },
  )

const unsaved = page.getByText('Changes not saved yet')

/** Changes the text on the first version and leaves without saving or discarding the change. */
async function beginText() {
  installServer(() => refusal(404, 'NOT_FOUND'))
  await page.viewport(1440, 900)
  const before = await open(1)
  await page
    .getByRole('button', { name: /^Stamp/ })
    .first()
    .click()
  await userEvent.keyboard('{Delete}')
  await expect.element(unsaved).toBeVisible()
  await before.unmount()
}

test('unsaved text stays on its version when a colleague changes the picture', async () => {
  await beginText()
  await open(2)
  await expect.element(unsaved).toBeVisible()
  await expect.element(page.getByRole('button', { name: /^Stamp/ })).not.toBeInTheDocument()
})

test('a picture that could not be read is loaded again by "Try again"', async () => {
  const item = libraryItemOf('poster', { media: 'image', url: pictureOf(1920) })
  let isAway = true
  installServer((request) =>
    isAway || request !== 'GET /api/library/assets/poster'
      ? refusal(404, 'NOT_FOUND')
      : answer(item),
  )
  await render(
    <LibraryTextEditor
      assetId="poster"
      state={null}
      listed={[]}
      onLeave={() => {}}
      onSaved={() => {}}
    />,
    { wrapper: MemoryRouter },
  )
  const again = page.getByRole('button', { name: 'Try again' })
  await expect.element(again).toBeVisible()
  isAway = false
  await again.click()
  await expect.element(page.getByAltText('poster')).toBeVisible()
  await expect.element(again).not.toBeInTheDocument()
})

function OpenButton() {
  const openEditor = useOpenTextEditor()
  return <button onClick={() => openEditor('poster', { from: 'card_menu' })}>Open editor</button>
}

test('a changed picture opens from the Library in the version in use, with its unsaved text', async () => {
  await beginText()
  const library = await render(<OpenButton />, { wrapper: MemoryRouter })
  await page.getByRole('button', { name: 'Open editor' }).click()
  await library.unmount()

  const opened = await open(2)
  const picture = page.getByAltText('poster')
  await expect.element(picture).toHaveAttribute('src', pictureOf(1080))
  await expect.element(unsaved).toBeVisible()
  await opened.unmount()
  // Opens the editor again, as after a reload.
  await open(2)
  await expect.element(picture).toHaveAttribute('src', pictureOf(1080))
  await expect.element(unsaved).toBeVisible()
})

test('an item that is already loaded is shown without another request', async () => {
  installServer(() => new Promise(() => {}))
  const item = libraryItemOf('poster', { media: 'image', url: pictureOf(1080) })
  const OpenRead = () => {
    const openEditor = useOpenTextEditor()
    return (
      <button onClick={() => openEditor('poster', { from: 'card_menu' }, { item })}>Open</button>
    )
  }
  const library = await render(<OpenRead />, { wrapper: MemoryRouter })
  await page.getByRole('button', { name: 'Open' }).click()
  await library.unmount()
  // The Library's filters may hide the item.
  await open(0)
  await expect.element(page.getByAltText('poster')).toHaveAttribute('src', pictureOf(1080))
})

test.each(['pointer', 'Enter', 'pointer and pressing it'])(
  'words typed after adding a text by %s go into that text',
  async (by) => {
    installServer(() => refusal(404, 'NOT_FOUND'))
    await page.viewport(1440, 900)
    await open(1)
    await page.getByRole('button', { name: 'Add', exact: true }).click()
    const look = page.getByRole('button', { name: /^Put “Typewriter”/ })
    await expect.element(look).toBeEnabled()
    if (by === 'Enter') {
      look.element().focus()
      await userEvent.keyboard('{Enter}')
    } else await look.click()
    if (by === 'pointer and pressing it') {
      // The frame lets the press through to the text.
      await page.getByRole('img', { name: /selected$/ }).click({ force: true })
    }
    await userEvent.keyboard('Sale now')
    const words = page.getByRole('region', { name: 'Words' }).getByRole('textbox')
    await expect.element(words).toHaveValue('Sale now')
  },
)

test.each(['Red band', 'Twinkling stars', 'Typewriter'])(
  '“%s” stands still on a picture until it is set to move',
  async (name) => {
    installServer(() => refusal(404, 'NOT_FOUND'))
    await page.viewport(1440, 900)
    await open(1, [])
    await page.getByRole('button', { name: 'Add', exact: true }).click()
    await page.getByRole('button', { name: `Put “${name}”` }).click()
    await expect.element(page.getByRole('button', { name: 'Save as new picture' })).toBeVisible()
    const motion = page.getByRole('radiogroup', { name: 'On the picture' })
    await motion.getByRole('radio', { name: 'Animated' }).click()
    await expect.element(page.getByRole('button', { name: 'Save as new video' })).toBeVisible()
  },
)

test('on a still picture, a text can be dragged to the front, but not to another time', async () => {
  installServer(() => refusal(404, 'NOT_FOUND'))
  await page.viewport(1440, 900)
  await open(
    1,
    layers.map((layer) => ({ ...layer, end: 2, still: 3600 })),
  )
  const bar = (name: string) => page.getByRole('button', { name: `${name}, 0.0 to 2.0 s` })
  const topOf = (name: string) => bar(name).element().getBoundingClientRect().top
  await userEvent.dragAndDrop(bar('Stamp'), page.getByRole('slider', { name: 'Playhead' }))
  expect(topOf('Stamp')).toBeLessThan(topOf('Sticker'))
})

test('in a narrow window the words of a new text take the place of the looks', async () => {
  installServer(() => refusal(404, 'NOT_FOUND'))
  await page.viewport(800, 600)
  await open(1)
  await page.getByRole('button', { name: 'Add', exact: true }).click()
  await page.getByRole('button', { name: /^Put “Big word”/ }).click()
  const field = page.getByRole('textbox', { name: 'Offer' })
  await expect.element(field).toHaveFocus()
  await userEvent.keyboard('Half price')
  await expect.element(field).toHaveValue('Half price')
  await page.getByRole('button', { name: 'Add', exact: true }).click()
  await expect.element(field).not.toBeInTheDocument()
  await page.getByRole('button', { name: /^Big word, / }).click()
  await expect.element(field).toBeVisible()
})

test('the playhead stays in sight while zooming in, and while playing on from there', async () => {
  installServer(() => refusal(404, 'NOT_FOUND'))
  await page.viewport(1440, 900)
  await open(1)
  const ruler = page.getByRole('slider', { name: 'Playhead' })
  await expect.element(ruler).toHaveAttribute('aria-valuemax', '5')
  const { left: lanes, width } = ruler.element().getBoundingClientRect()
  await ruler.click({ position: { x: 0.6 * width, y: 10 } })
  const place = () =>
    document.querySelector('section [style*="--at"]')?.getBoundingClientRect().left ?? NaN
  const before = place()
  const zoomIn = page.getByRole('button', { name: 'Zoom in' })
  for (let step = 0; step < 4; step += 1) await zoomIn.click()
  expect(Math.abs(place() - before)).toBeLessThan(3)

  await page.getByRole('button', { name: 'Play', exact: true }).click()
  let [last, now] = [0, place()]
  while (now >= last) {
    await new Promise(requestAnimationFrame)
    ;[last, now] = [now, place()]
  }
  expect(now).toBeGreaterThan(lanes - 1)
})
