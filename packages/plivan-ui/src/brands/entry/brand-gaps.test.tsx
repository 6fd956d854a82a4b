import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page } from 'vitest/browser'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { sessionOf } from '../../testing/records.ts'
import { answer, installServer } from '../../testing/stand-in-bridge.ts'
import { BrandGapsNote } from './brand-gaps.tsx'

test('the note is up to date when the operator comes back from the website', async () => {
  const full = { name: 'Fern', category: 'Plants', about: 'Ferns.', logoUrl: '/fern.svg' }
  let tagline: string | null = null
  installServer(() => answer({ ...full, tagline }))
  usePlivan.setState({ session: sessionOf('ada', { platform: 'enterprise' }) })
  await render(<BrandGapsNote />)
  const note = page.getByText('Brand profile has no tagline')
  await expect.element(note).toBeVisible()

  tagline = 'Grows on you'
  dispatchEvent(new Event('focus'))
  await expect.element(note).not.toBeInTheDocument()
})
