import type { Variant } from '@plivan/contract/records/variant.ts'
import { expect, test } from 'vitest'
import { runOf, variantOf } from '../../../testing/ticket-parts.ts'
import { kindLine } from './result-words.ts'

const frames = variantOf('frames', { name: 'Mug', step: 'keyframes', status: 'approved' })
const video = variantOf('video', { name: 'Mug', step: 'video', status: 'approved' })
const atFrames = runOf('waiting_review', { gate: 'keyframes' })

test.each<[string, Variant[], typeof atFrames, string]>([
  ['others wait', [frames], atFrames, 'approved, the video starts once all are decided'],
  ['only a video that was left out waits again', [frames, video], atFrames, 'approved'],
  ['the videos are being made', [frames], runOf('running'), 'approved'],
])('approved key frames say what happens next while %s', (_, variants, execution, state) => {
  expect(kindLine(frames, { variants, execution })).toBe(`Key frames · v1 · ${state}`)
})
