import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { TemplateClip } from './template-clip.tsx'

const film = new URL('../templates/h-touch.mp4', import.meta.url).href
const video = () => document.querySelector('video')

test('a clip without autoplay plays only under the pointer, and then unloads', async () => {
  const clip = (hovered: boolean) => (
    <TemplateClip src={film} poster="" autoplay={false} hovered={hovered} className="size-40" />
  )
  const { rerender } = await render(clip(false))
  expect(video()).toBeNull()
  await rerender(clip(true))
  await expect.poll(() => video()?.paused).toBe(false)
  await rerender(clip(false))
  await expect.poll(() => video()).toBeNull()
})
