import { afterEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { TrendsBanner } from './trends-banner.tsx'

const SLIDES = ['One', 'Two', 'Three'].map((title) => ({
  id: title,
  clip: '',
  poster: '',
  label: 'Selling now',
  title,
  line: '',
  startText: `Like ${title}`,
}))

const shown = page.getByRole('heading')
const elsewhere = page.getByText('Elsewhere')

function Banner({
  paused = false,
  onPick = () => {},
}: {
  paused?: boolean
  onPick?: (words: string) => void
}) {
  return (
    <>
      <TrendsBanner slides={SLIDES} paused={paused} onPick={onPick} />
      <p>Elsewhere</p>
    </>
  )
}

afterEach(() => void vi.useRealTimers())

test('slides advance automatically, but not under the pointer or behind a dialog', async () => {
  const { rerender } = await render(<Banner />)
  await userEvent.hover(shown)
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const turnIsDue = () => vi.advanceTimersByTimeAsync(6000)

  await userEvent.hover(elsewhere)
  await expect.poll(() => vi.getTimerCount()).toBe(1)
  await turnIsDue()
  await expect.element(shown).toHaveTextContent('Two')

  await userEvent.hover(shown)
  await turnIsDue()
  await expect.element(shown).toHaveTextContent('Two')

  await rerender(<Banner paused />)
  await userEvent.hover(elsewhere)
  await turnIsDue()
  await expect.element(shown).toHaveTextContent('Two')
})

test('the button on a slide passes on the prompt of that slide', async () => {
  const onPick = vi.fn<(words: string) => void>()
  await render(<Banner onPick={onPick} />)
  await page.getByRole('button', { name: 'Show 3 of 3' }).click()
  await page.getByRole('button', { name: 'Try “Three” with my product' }).click()
  expect(onPick).toHaveBeenCalledWith('Like Three')
})
