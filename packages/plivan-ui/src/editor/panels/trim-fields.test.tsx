import { useState } from 'react'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { page, userEvent } from 'vitest/browser'
import { readDocument } from '../document/editor-document.ts'
import { TrimFields } from './trim-fields.tsx'

const LENGTH = 8.459
const SHORTENED = { clips: [{ id: 'c0', in: 0, out: 7 }], caps: null, crop: null }

function Trim() {
  const [doc, setDoc] = useState(() => readDocument([], SHORTENED, LENGTH))
  return doc.clips.map((clip) => (
    <TrimFields
      key={clip.id}
      doc={doc}
      clip={clip}
      sourceDuration={LENGTH}
      onClip={setDoc}
      onDone={() => {}}
    />
  ))
}

test('a part can end where the video ends, typed as the rounded length that is shown', async () => {
  await render(<Trim />)
  const end = page.getByLabelText(/end/i)
  await end.fill('8.5')
  await userEvent.keyboard('{Enter}')
  await expect.element(end).toHaveValue('8.5')
  await expect.element(end).toBeValid()
  await end.fill('8.6')
  await userEvent.keyboard('{Enter}')
  await expect.element(end).toBeInvalid()
})
