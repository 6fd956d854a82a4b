import { expect, test } from 'vitest'
import { downloadReason } from './download-reason.ts'
import { EXPORT_COPY } from './export-copy.ts'

test.each([
  ['Download failed (HTTP 503)', EXPORT_COPY.notSent],
  ['None of these is finished yet. (HTTP 409)', 'None of these is finished yet.'],
  ['The disk is full.', 'The disk is full.'],
])('a download that failed with “%s” says “%s”', (message, words) => {
  expect(downloadReason(new Error(message))).toBe(words)
})
