import { MemoryRouter } from 'react-router'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { Dialog } from '../../kit/layers/dialog.tsx'
import { CW } from '../../overlays/entry/canvas.ts'
import { deferred } from '../../testing/deferred.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { TextEditor, type TextEditorProps } from '../text-editor.tsx'

const PICTURE = `data:image/svg+xml,${encodeURIComponent(
  '<svg xmlns="http://www.w3.org/2000/svg" width="1080" height="1920"/>',
)}`
const look = { start: 0, end: 5, k1: '#ff0000', k2: '#ffffff', words: { offer: '25% off' } }
const size = { nw: 100, nh: 100, minFont: 40, s: 1 }

const FILM: Partial<TextEditorProps> = {
  src: new URL('../../../../plivan-service/media/videos/soap-trio-morning.mp4', import.meta.url)
    .href,
  media: 'video',
  edits: {
    clips: [
      { id: 'c0', in: 0, out: 3 },
      { id: 'c1', in: 3, out: 6 },
    ],
    caps: {
      style: 'clean',
      k1: '#ffffff',
      k2: '#000000',
      fs: 30,
      y: 500,
      lines: [
        { id: 'l0', start: 0, end: 2, text: 'One' },
        { id: 'l1', start: 2, end: 4, text: 'Two' },
        { id: 'l2', start: 4, end: 6, text: 'Three' },
      ],
    },
    crop: null,
  },
}

const refuse = () => refusal(404, 'NOT_FOUND')

async function openEditor(
  more: Partial<TextEditorProps> = {},
  server: Parameters<typeof installServer> = [refuse],
) {
  installServer(...server)
  await page.viewport(1440, 900)
  await render(
    <Dialog open>
      <TextEditor
        edited={{ id: 'picture', assetId: 'picture', version: 3 }}
        src={PICTURE}
        poster={null}
        media="image"
        title="Poster"
        product={{ id: null, name: '' }}
        fit="contain"
        way="direct"
        takenNames={[]}
        layers={[
          { ...look, ...size, id: 'low', item: 'stamp', x: 20, y: 60 },
          { ...look, ...size, id: 'high', item: 'diecut', x: 80, y: 60 },
        ]}
        edits={null}
        script={null}
        onRetry={() => {}}
        onLeave={() => {}}
        onClosed={() => {}}
        onSaved={() => {}}
        {...more}
      />
    </Dialog>,
    { wrapper: MemoryRouter },
  )
  await expect.element(page.getByRole('button', { name: /^Stamp/ }).first()).toBeVisible()
}

const stage = () => {
  const element = document.getElementById('text-editor-stage')
  if (!element) throw new Error('No stage')
  return element
}
const frame = (name: string) => page.getByRole('img', { name: `${name}, selected` })

/** The box of the selected layer, in canvas px. */
function boxOf(name: string) {
  const { left, top, width } = stage().getBoundingClientRect()
  const scale = width / CW
  const box = frame(name).element().getBoundingClientRect()
  return [box.left - left, box.top - top, box.width, box.height].map((side) =>
    Math.round(side / scale),
  )
}

type Point = [x: number, y: number]

/** Converts a point of the canvas to px on the stage. */
function at([x, y]: Point) {
  const scale = stage().getBoundingClientRect().width / CW
  return { x: x * scale, y: y * scale }
}

/** Drags from one point of the canvas to another. */
function drag(from: Point, to: Point) {
  return userEvent.dragAndDrop(stage(), stage(), {
    sourcePosition: at(from),
    targetPosition: at(to),
  })
}

test('a layer can be dragged to the middle and enlarged, and each step can be undone', async () => {
  await openEditor()
  // Both layers cover this point. The press selects the upper one.
  await drag([110, 110], [163, 210])
  expect(boxOf('Sticker')).toEqual([130, 160, 100, 100])

  await drag([130, 160], [80, 110])
  const [x = 0, y = 0, width = 0, height = 0] = boxOf('Sticker')
  expect(width).toBeGreaterThan(130)
  expect([x + width, y + height]).toEqual([230, 260])

  await userEvent.keyboard('{Control>}z{/Control}')
  expect(boxOf('Sticker')).toEqual([130, 160, 100, 100])
  await userEvent.keyboard('{Control>}z{/Control}')
  expect(boxOf('Sticker')).toEqual([80, 60, 100, 100])
})

test('keys move and delete the selected layer, and a click elsewhere deselects it', async () => {
  await openEditor()
  await userEvent.click(stage(), { position: { x: 30, y: 70 } })
  await expect.element(frame('Stamp')).toBeVisible()
  await userEvent.keyboard('{ArrowRight}{Shift>}{ArrowDown}{/Shift}')
  expect(boxOf('Stamp')).toEqual([21, 70, 100, 100])

  await userEvent.click(stage(), { position: { x: 20, y: 400 } })
  await expect.element(frame('Stamp')).not.toBeInTheDocument()
  await userEvent.keyboard('{Delete}')
  await userEvent.click(stage(), { position: { x: 30, y: 90 } })
  await userEvent.keyboard('{Delete}')
  await expect.element(page.getByRole('button', { name: /^Stamp/ })).not.toBeInTheDocument()
  await expect.element(page.getByRole('button', { name: /^Sticker/ }).first()).toBeVisible()
})

test('"Delete" removes only the selected item, and the shortcuts keep working', async () => {
  await openEditor(FILM)
  const tools = page.getByRole('toolbar', { name: 'Editing' })
  const remove = tools.getByRole('button', { name: 'Delete' })
  const lines = page.getByRole('button', { name: /^(One|Two|Three), / })
  await userEvent.click(lines.nth(1))
  await userEvent.click(remove)
  await userEvent.keyboard('{Delete}')
  expect(lines.elements()).toHaveLength(2)

  const parts = page.getByRole('button', { name: /^Poster, part/ })
  await userEvent.click(parts.first())
  await userEvent.click(remove)
  await expect.poll(() => parts.elements()).toHaveLength(1)
  await userEvent.keyboard('{Control>}z{/Control}')
  await expect.poll(() => parts.elements()).toHaveLength(2)
})

test('a typed time applies to the selected text, even if another one is clicked next', async () => {
  await openEditor(FILM)
  await userEvent.click(stage(), { position: at([30, 70]) })
  await userEvent.fill(page.getByLabelText('Shows from, in seconds'), '3')
  await userEvent.click(stage(), { position: at([170, 110]) })
  await expect.element(page.getByRole('button', { name: 'Stamp, 3.0 to 5.0 s' })).toBeVisible()
  await expect.element(page.getByRole('button', { name: 'Sticker, 0.0 to 5.0 s' })).toBeVisible()
})

test('a still picture looks as it will be saved, wherever the playhead is', async () => {
  const held = { ...look, ...size, x: 20, still: 3600 }
  const band = { ...held, id: 'band', item: 'band.red', words: { band: 'Sale' }, y: 300 }
  await openEditor({ layers: [{ ...held, id: 'late', item: 'stamp', y: 60, start: 3 }, band] })
  const drawing = Array.from(stage().querySelectorAll('*')).flatMap((host) => host.shadowRoot ?? [])
  const layers = () => drawing.flatMap((root) => Array.from(root.querySelectorAll('.layer')))
  await expect.poll(layers).toHaveLength(2)
  expect(layers().map((layer) => getComputedStyle(layer).visibility)).toEqual([
    'visible',
    'visible',
  ])

  const moments = () =>
    drawing.flatMap((root) => root.getAnimations()).map(({ currentTime }) => currentTime)
  const before = moments()
  page.getByRole('slider', { name: 'Playhead' }).element().focus()
  await userEvent.keyboard('{End}')
  await expect.element(page.getByText('5.0 / 5.0 s')).toBeVisible()
  expect(moments()).toEqual(before)
})

test('a picture that finishes uploading does not interrupt typing', async () => {
  const stored = deferred<ReturnType<typeof answer>>()
  const file = { id: 'file', ticketId: null, name: 'seal.png', mime: null, size: 1, url: PICTURE }
  await openEditor({}, [
    (request) => (request === 'POST /api/stickers' ? stored.promise : refuse()),
    { upload: async () => answer({ ...file, createdAt: '2026-03-02T09:00:00Z' }) },
  ])
  await userEvent.click(page.getByRole('button', { name: 'Add', exact: true }))
  const picker = document.querySelector<HTMLInputElement>('[type=file]')
  if (picker) await userEvent.upload(picker, new File(['seal'], 'seal.png'))
  await userEvent.click(page.getByRole('button', { name: 'Save as new video' }))
  await expect.element(page.getByLabelText('Name')).not.toBeInTheDocument()

  await userEvent.dblClick(stage(), { position: at([30, 70]) })
  await userEvent.keyboard('Sa')
  const sticker = { id: 'seal', name: 'Seal', url: PICTURE, from: 'upload', width: 9, height: 9 }
  stored.resolve(answer(sticker))
  await expect.element(page.getByRole('button', { name: /^Seal, / })).toBeVisible()
  await userEvent.keyboard('le')
  await expect.element(page.getByLabelText('Offer', { exact: true })).toHaveValue('Sale')
})

test('after a double click on a text, its words can be typed', async () => {
  await openEditor()
  await userEvent.dblClick(stage(), { position: { x: 30, y: 70 } })
  await userEvent.keyboard('Sale')
  await expect.element(page.getByLabelText('Offer')).toHaveValue('Sale')
})

test.each(['s', 'ы'])(
  'after a click on a text on the film, “%s” cuts it and a capital letter begins new words',
  async (key) => {
    await openEditor(FILM)
    await userEvent.click(page.getByRole('button', { name: /^Poster, part/ }).first())
    await userEvent.keyboard('{Shift>}{ArrowRight}{/Shift}')
    await userEvent.click(stage(), { position: at([30, 70]) })
    const press = { key, code: 'KeyS', bubbles: true }
    document.activeElement?.dispatchEvent(new KeyboardEvent('keydown', press))
    await expect.poll(() => page.getByRole('button', { name: /^Stamp/ }).elements()).toHaveLength(2)
    await userEvent.keyboard('ale')
    await expect.element(page.getByLabelText('Offer')).not.toHaveValue('ale')
    await userEvent.click(stage(), { position: at([30, 70]) })
    await userEvent.keyboard('Sale')
    await expect.element(page.getByLabelText('Offer')).toHaveValue('Sale')
  },
)

test('the looks share one tab stop, and the arrow keys move between them', async () => {
  await openEditor()
  await userEvent.click(page.getByRole('button', { name: 'Add', exact: true }))
  const looks = page.getByRole('toolbar', { name: 'Looks' })
  const first = looks.getByRole('button').first()
  await expect.element(first).toBeEnabled()
  first.element().focus()
  await userEvent.keyboard('{ArrowDown}{ArrowRight}')
  await expect.element(looks.getByRole('button', { name: /“Cut-outs”/ })).toHaveFocus()
  await userEvent.keyboard('{Tab}')
  expect(looks.element().contains(document.activeElement)).toBe(false)
})

test('Space plays after a click on a button, but presses one reached by keyboard', async () => {
  await openEditor(FILM)
  const bars = page.getByRole('button', { name: /, \d\.\d to \d\.\d s$/ })
  const before = bars.elements().length
  await userEvent.click(page.getByRole('button', { name: 'Add', exact: true }))
  const look = page.getByRole('toolbar', { name: 'Looks' }).getByRole('button').first()
  await expect.element(look).toBeEnabled()
  await userEvent.click(look)
  await userEvent.keyboard(' ')
  await expect.element(page.getByRole('button', { name: 'Pause' })).toBeVisible()
  expect(bars.elements()).toHaveLength(before + 1)
  await userEvent.keyboard('{ArrowRight} ')
  await expect.poll(() => bars.elements()).toHaveLength(before + 2)
})

test('a save names the version of the video that was edited', async () => {
  const saved: unknown[] = []
  const serve = (request: string, body: unknown) => {
    if (request.startsWith('POST') && request.includes('text-versions')) saved.push(body)
    return refuse()
  }
  await openEditor({}, [serve])
  await page.getByRole('button', { name: 'Save as new video' }).click()
  await page.getByRole('button', { name: 'Save video' }).click()
  await expect.poll(() => saved).toMatchObject([{ fromVersion: 3 }])
})
