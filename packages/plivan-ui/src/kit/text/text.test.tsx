import '../../styles.css'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { userEvent } from 'vitest/browser'
import { ClampedMarkdown, ClampedText } from './clamped-text.tsx'
import { FailureText } from './failure-text.tsx'
import { Markdown } from './markdown.tsx'

test('a text that does not fit has a button for more, and for less once it is open', async () => {
  const text = 'The candle stands on a dark table and a hand lights the wick.'
  const boxed = (width: number) => (
    <div style={{ width }}>
      <ClampedText text={text} />
    </div>
  )
  const screen = await render(boxed(800))
  const toggle = screen.getByRole('button')
  await expect.element(toggle).not.toBeInTheDocument()

  await screen.rerender(boxed(120))
  await expect.element(toggle).toHaveAttribute('aria-expanded', 'false')
  await toggle.click()
  await expect.element(toggle).toHaveTextContent('Show less')
  await screen.rerender(boxed(800))
  await expect.element(toggle).toBeInTheDocument()
})

test('a clamped text opens when the keyboard reaches a link in its hidden part', async () => {
  const lines = Array.from({ length: 12 }, (_, index) => `- Idea ${index}`)
  const screen = await render(
    <ClampedMarkdown lines={3} text={[...lines, '- [Shop](https://shop.example/)'].join('\n')} />,
  )
  await expect.element(screen.getByRole('button', { name: 'Show more' })).toBeVisible()
  await userEvent.tab()
  await expect.element(screen.getByRole('link', { name: 'Shop' })).toHaveFocus()
  await expect.element(screen.getByRole('button', { name: 'Show less' })).toBeVisible()
})

test('a failure counts its issues and lists fields with the same problem together', async () => {
  const screen = await render(
    <FailureText text="ads[0].title: Too long ads[1].title: Too long budget.daily: Too low Details: 422" />,
  )
  await screen.getByText('All 3 issues').click()
  await expect.element(screen.getByText('at ads[0].title, ads[1].title')).toBeVisible()
  expect(screen.getByRole('listitem').elements()).toHaveLength(2)
  await expect.element(screen.getByText('422')).toBeVisible()
})

test('markdown loads and opens only safe addresses, and footnote links do not leave the page', async () => {
  const screen = await render(
    <Markdown
      text={`Sold[^1] ![Ours](plivan-media://server/api/a.png) ![Theirs](javascript:1)
[bad](javascript:alert(1)) [good](https://shop.example/)

[^1]: In a week`}
    />,
  )
  await expect
    .element(screen.getByRole('img', { name: 'Ours' }))
    .toHaveAttribute('src', 'plivan-media://server/api/a.png')
  await expect.element(screen.getByAltText('Theirs')).not.toHaveAttribute('src')
  await expect
    .element(screen.getByRole('link', { name: 'good' }))
    .toHaveAttribute('target', '_blank')
  await expect.element(screen.getByRole('link', { name: 'bad' })).not.toBeInTheDocument()

  const before = location.href
  await screen.getByRole('link', { name: '1', exact: true }).click()
  expect(location.href).toBe(before)
})
