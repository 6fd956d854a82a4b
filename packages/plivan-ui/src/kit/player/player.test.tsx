import { type ReactNode, useState } from 'react'
import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { Button } from '../buttons/button.tsx'
import { Dialog, DialogTrigger } from '../layers/dialog.tsx'
import { ViewLayout, ViewHead } from '../layout/view-frame.tsx'
import { useViewKeys, type ViewKeys } from '../watch/view-keys.ts'
import { MediaPlayer } from './media-player.tsx'

const clip = (file: string) =>
  new URL(`../../../../plivan-service/media/videos/${file}.mp4`, import.meta.url).href

const button = (name: string) => page.getByRole('button', { name, exact: true })

function videoOf(name: string) {
  const element = page.getByLabelText(name, { exact: true }).element()
  if (!(element instanceof HTMLVideoElement)) throw new Error(`${name} is no video`)
  return element
}

test('the focus stays on the controls when a video starts to play', async () => {
  await render(
    <>
      <MediaPlayer media={{ url: clip('soap-trio-morning'), name: 'Soap' }} className="size-60" />
      <MediaPlayer media={{ url: clip('soap-trio-stack'), name: 'Stack' }} className="size-60" />
    </>,
  )
  await expect.element(page.getByText('0:09').first()).toBeVisible()
  await userEvent.tab()
  await expect.element(button('Play Soap')).toHaveFocus()
  await userEvent.keyboard('{Enter}')
  await expect.element(button('Pause')).toHaveFocus()
  await expect.poll(() => videoOf('Soap').currentTime).toBeGreaterThan(0)

  // Only one video plays with sound at a time.
  await button('Play Stack').click()
  await expect.poll(() => videoOf('Stack').paused).toBe(false)
  await expect.poll(() => videoOf('Soap').paused).toBe(true)
})

test('the slider moves the video and shows its position', async () => {
  const media = { url: clip('soap-trio-morning'), name: 'Soap' }
  await render(<MediaPlayer media={media} autoPlay className="size-60" />)
  const line = page.getByRole('slider', { name: 'Position' })
  await expect.element(line).toBeEnabled()
  await line.fill('4')
  await expect.poll(() => videoOf('Soap').currentTime).toBeCloseTo(4)
  await expect.element(line).toHaveAttribute('aria-valuetext', '0:04 of 0:09')
  await expect.element(button('Play')).toBeVisible()

  line.element().focus()
  await userEvent.keyboard('{ArrowLeft}')
  await expect.poll(() => videoOf('Soap').currentTime).toBeCloseTo(3)
})

test('a video that cannot be loaded can be tried again', async () => {
  const onError = vi.fn<() => void>()
  const media = { url: 'data:video/mp4,gone', name: 'Gone' }
  await render(<MediaPlayer media={media} onError={onError} className="size-60" />)
  await expect.element(page.getByRole('alert')).toHaveTextContent('Didn’t play')
  await button('Try again').click()
  await expect.poll(() => onError).toHaveBeenCalledTimes(2)
})

function Keys({ children, ...keys }: ViewKeys & { children: ReactNode }) {
  useViewKeys(keys)
  return children
}

test('the shortcuts of a view leave their keys to fields, buttons and dialogs', async () => {
  const calls: string[] = []
  const call = (name: string) => () => void calls.push(name)
  function View() {
    const [held, setHeld] = useState(false)
    return (
      <Dialog defaultOpen>
        <ViewLayout aria-describedby={undefined}>
          <ViewHead title="Candle" />
          <Keys
            walk={{ index: 1, total: 2, onNext: call('next') }}
            held={held}
            shortcuts={{ a: call('approve') }}
            onPlay={call('play')}
            onSound={call('sound')}
          >
            <textarea aria-label="Note" />
            <input type="range" aria-label="Position" />
            <Button onClick={() => setHeld(true)}>Hold</Button>
            <Dialog>
              <DialogTrigger>Ask</DialogTrigger>
              <ViewLayout aria-describedby={undefined}>
                <ViewHead title="Sure?" />
              </ViewLayout>
            </Dialog>
          </Keys>
        </ViewLayout>
      </Dialog>
    )
  }
  await render(<View />)
  await expect.element(page.getByRole('dialog')).toHaveFocus()
  const keys = async (text: string) => {
    calls.length = 0
    await userEvent.keyboard(text)
    return calls.join(' ')
  }
  const all = '[Space]{ArrowLeft}{ArrowRight}ma{Shift>}M{/Shift}{Control>}m{/Control}'
  expect(await keys(all)).toBe('play next sound approve')
  await page.getByRole('slider').click()
  expect(await keys(all)).toBe('play sound approve')
  await page.getByLabelText('Note').click()
  expect(await keys('a m{ArrowRight}')).toBe('')
  await expect.element(page.getByLabelText('Note')).toHaveValue('a m')
  await button('Hold').click()
  expect(await keys(all)).toBe('sound approve')
  await button('Ask').click()
  await expect.element(page.getByRole('dialog', { name: 'Sure?' })).toHaveFocus()
  expect(await keys(all)).toBe('')
  await userEvent.keyboard('{Escape}')
  await expect.element(button('Ask')).toHaveFocus()
  expect(await keys('m')).toBe('sound')
  // While the view closes, it ignores letter keys.
  expect(await keys('{Escape}a')).toBe('')
})
