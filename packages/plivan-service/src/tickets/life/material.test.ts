import { expect, test } from 'vitest'
import { DEMO_SHOP } from '../../testing/demo-shop.ts'
import { ideasFor } from './material.ts'

test('a chosen idea is made once, and then the others that were ordered', () => {
  const takes = ['Nobody needs you yet', 'Look closer'].map((name) => ({
    name,
    line: `${name}.`,
    script: '',
  }))
  const order = { shape: '9:16' as const, side: 1080, words: '', takes }
  const work = { media: 'video' as const, count: 2, seconds: 15, product: 'speckle-mug', order }
  const ideas = ideasFor({ ...work, idea: 'Look closer' }, DEMO_SHOP)
  expect(ideas.map(({ title }) => title)).toEqual(['Look closer', 'Nobody needs you yet'])
})
