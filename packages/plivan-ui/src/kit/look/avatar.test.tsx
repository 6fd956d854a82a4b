import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { Avatar } from './avatar.tsx'
import { MARKS } from './marks-pictures.ts'

test('the initials replace a picture that fails to load, until another one is given', async () => {
  const broken = 'data:image/png;base64,nothing'
  const screen = await render(<Avatar name="blue harbour" src={broken} />)
  const avatar = screen.getByRole('img', { name: 'blue harbour' })
  await expect.element(avatar).toHaveTextContent('BH')
  await screen.rerender(<Avatar name="blue harbour" src={MARKS.tiktok} />)
  await expect.element(avatar).not.toHaveTextContent('BH')
  expect(avatar.element().querySelector('img')?.src).toBe(MARKS.tiktok)
})

test('given initials win over the name, even when they are empty', async () => {
  const screen = await render(<Avatar name="blue harbour" initials="" />)
  await expect.element(screen.getByRole('img')).toHaveTextContent(/^$/)
})
