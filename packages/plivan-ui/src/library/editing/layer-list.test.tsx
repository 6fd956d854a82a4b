import type { LibraryTextCrop } from '@plivan/contract/records/library-text.ts'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { cropFor } from '../../overlays/entry/crop.ts'
import { pictureFrame } from '../../overlays/entry/picture-frame.ts'
import { LayerList } from './layer-list.tsx'

const frame = pictureFrame(1080, 1350)
const whole = cropFor('free', null, frame)

test.each<[string, LibraryTextCrop, number]>([
  ['was only written on', whole, 0],
  ['was cropped by hand at the top', { ...whole, y: whole.y + 40, h: whole.h - 40 }, 1],
  ['was made square', cropFor('1:1', null, frame), 1],
])('a picture that %s', async (_, crop, edits) => {
  const clips = [{ id: 'whole', in: 0, out: 5 }]
  const text = { from: 'p', layers: [], error: null, renderedAt: null, status: 'ready' as const }
  const textVersion = { ...text, edits: { clips, caps: null, crop } }
  // With a moving text, it is saved as a video.
  for (const media of ['image', 'video'] as const) {
    const list = <LayerList media={media} textVersion={textVersion} original="image" />
    const screen = await render(list)
    expect(screen.getByRole('listitem').elements()).toHaveLength(edits)
    await screen.unmount()
  }
})
