import { expect, test } from 'vitest'
import { industryOfSubject } from '../start/ad-subjects.ts'
import { onboardingOf } from './onboarding-record.ts'

test('invalid fields of a stored record get their defaults', () => {
  const record = onboardingOf({
    who: 'team',
    cycle: 'month',
    plan: 'gold',
    what: 'home',
    photos: ['a', '', 3, 'b'],
    lookAround: 'yes',
    thing: '',
  })
  expect(record).toMatchObject({
    who: null,
    cycle: 'yearly',
    plan: 'free',
    what: 'home',
    photos: ['a', 'b'],
    lookAround: false,
    thing: null,
    finishedAt: null,
  })
  expect(onboardingOf(['a'])).toBeNull()
})

test.each([
  ['other', ' Bakery ', { industry: 'other', industryOther: 'Bakery' }],
  ['other', '  ', { industry: null, industryOther: null }],
  ['product', 'Dog collars', { industry: null, industryOther: null }],
  ['care', 'Soap', { industry: 'beauty', industryOther: null }],
] as const)('the subject %s with %j sets the industry', (what, thing, industry) => {
  expect(industryOfSubject(what, thing)).toEqual(industry)
})
