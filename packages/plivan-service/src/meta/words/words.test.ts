import { AdWordsAnswerSchema, AdWordsRequestSchema } from '@plivan/contract/records/ad-words.ts'
import { expect, test } from 'vitest'
import { openMedia } from '../../media/media-files.ts'
import { mediaFolder } from '../../media/media-folder.ts'
import { adWordsAnswer } from './ad-words-answer.ts'
import { copyRules } from './copy-rules.ts'

const media = openMedia(mediaFolder, (file) => file)
const rules = copyRules(['fernandember.example'])

test.each([
  ['a film of the shop', { title: 'October in a jar' }],
  ['a product', { productName: 'Stone teapot' }],
  ['something that the service does not know', { title: 'VID_2210 final!!', productName: 'Skis' }],
  ['the brand', { title: 'October in a jar', variants: true, pageId: '104418827730' }],
])('there are new words for %s again and again', (_, about) => {
  const seen: string[] = []
  for (let ask = 0; ask < 6; ask += 1) {
    const asked = AdWordsRequestSchema.parse({ creativeId: 'asset', ...about, exclude: seen })
    const now = Date.parse('2026-05-31T23:30:00Z')
    const { headlines, texts } = AdWordsAnswerSchema.parse(
      adWordsAnswer({ asked, media, rules, now }),
    )
    const lines = [...headlines, ...texts]
    expect(lines.filter((line) => seen.includes(line))).toEqual([])
    expect(new Set(lines).size).toBe(lines.length)
    seen.push(...lines)
  }
})
