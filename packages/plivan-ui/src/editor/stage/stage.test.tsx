import { MemoryRouter } from 'react-router'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { Dialog } from '../../kit/layers/dialog.tsx'
import { CW } from '../../overlays/entry/canvas.ts'
import { installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { TextEditor } from '../text-editor.tsx'

const PICTURE = `data:image/svg+xml,${encodeURIComponent(
  '<svg xmlns="http://www.w3.org/2000/svg" width="1080" height="1920"/>',
)}`
const look = { start: 0, end: 5, k1: '#ff0000', k2: '#ffffff', words: { offer: '25% off' } }
const size = { nw: 100, nh: 100, minFont: 40, s: 1 }

async function openEditor(onRequest: (request: string, body: unknown) => void = () => {}) {
  installServer((request, body) => {
    onRequest(request, body)
    return refusal(404, 'NOT_FOUND')
  })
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
        onLeave={() => {}}
        onClosed={() => {}}
        onSaved={() => {}}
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

/** What the selected layer covers, in px of the canvas. */
function boxOf(name: string) {
  const { left, top, width } = stage().getBoundingClientRect()
  const scale = width / CW
  const box = frame(name).element().getBoundingClientRect()
  return [box.left - left, box.top - top, box.width, box.height].map((side) =>
    Math.round(side / scale),
  )
}

/** Presses at a point of the canvas and lets go at another one. */
function drag(from: [x: number, y: number], to: [x: number, y: number]) {
  const scale = stage().getBoundingClientRect().width / CW
  const at = ([x, y]: [number, number]) => ({ x: x * scale, y: y * scale })
  return userEvent.dragAndDrop(stage(), stage(), {
    sourcePosition: at(from),
    targetPosition: at(to),
  })
}

test('a layer is taken hold of, snaps to the middle, is pulled larger, and goes back step by step', async () => {
  await openEditor()
  // Both lie there, and the upper one is meant.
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

test('the keys move the selected layer and delete it, and a press beside all lets go of it', async () => {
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

test('a double press on a text leads to its words', async () => {
  await openEditor()
  await userEvent.dblClick(stage(), { position: { x: 30, y: 70 } })
  await userEvent.keyboard('Sale')
  await expect.element(page.getByLabelText('Offer')).toHaveValue('Sale')
})

test('the looks are one stop for the keyboard, and its arrows lead from look to look', async () => {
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

test('what is saved names the version that is on the stage', async () => {
  const saved: unknown[] = []
  await openEditor((request, body) => {
    if (request.startsWith('POST') && request.includes('text-versions')) saved.push(body)
  })
  await page.getByRole('button', { name: 'Save as new video' }).click()
  await page.getByRole('button', { name: 'Save video' }).click()
  await expect.poll(() => saved).toMatchObject([{ fromVersion: 3 }])
})
