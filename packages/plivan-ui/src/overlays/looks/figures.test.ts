import { expect, test } from 'vitest'
import { BOUND, bindFigures } from './figures.ts'

test.each([
  'from 1.299,00_€ today',
  '50_% off',
  'CHF_49 only',
  '2_€ 10 pieces',
  '1_299_kr now',
  'R$_99',
  'מ־1.299,00_₪ בלבד',
  '50% 20 things',
  '50 OFF, 24 hours',
  'Only 5 krone',
])('"%s" keeps its figures whole', (bound) => {
  expect(bindFigures(bound.replaceAll('_', ' ')).replaceAll(BOUND, '_')).toBe(bound)
})
