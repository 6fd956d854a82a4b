import { openSentence } from '@plivan/contract/reading/sentence.ts'
import { expect, test } from 'vitest'
import { datesInWords, daysInWords, takeDays, askWhichDay } from './take-days.ts'

/** A Thursday. */
const TODAY = '2026-12-24'

test.each([
  ['today', '2026-12-24', '2026-12-24'],
  ['yesterday’s sales', '2026-12-23', '2026-12-23'],
  ['the day before yesterday', '2026-12-22', '2026-12-22'],
  ['today and yesterday', '2026-12-23', '2026-12-24'],
  ['three days ago', '2026-12-21', '2026-12-21'],
  ['on Monday', '2026-12-21', '2026-12-21'],
  ['on Thursday', '2026-12-17', '2026-12-17'],
  ['last week', '2026-12-14', '2026-12-20'],
  ['this week so far', '2026-12-21', '2026-12-24'],
  ['the week before last', '2026-12-07', '2026-12-13'],
  ['over the weekend', '2026-12-19', '2026-12-20'],
  ['last month', '2026-11-01', '2026-11-30'],
  ['this month', '2026-12-01', '2026-12-24'],
  ['in November', '2026-11-01', '2026-11-30'],
  ['in November and October', '2026-10-01', '2026-11-30'],
  ['in the first week of Nov', '2026-11-01', '2026-11-07'],
  ['in the first 10 days of November', '2026-11-01', '2026-11-10'],
  ['in the past two weeks', '2026-12-10', '2026-12-23'],
  ['on December 30', '2025-12-30', '2025-12-30'],
  ['between November 10 and November 20', '2026-11-10', '2026-11-20'],
  ['from the 3rd to the 9th of November', '2026-11-03', '2026-11-09'],
  ['November 28-30', '2026-11-28', '2026-11-30'],
  ['since Saturday', '2026-12-19', '2026-12-24'],
  ['on the 5th', '2026-12-05', '2026-12-05'],
  ['on the 28th', '2026-11-28', '2026-11-28'],
  ['on the 31st', '2026-10-31', '2026-10-31'],
  ['the first of December', '2026-12-01', '2026-12-01'],
  ['since the start of the month', '2026-12-01', '2026-12-24'],
  ['this year', '2026-01-01', '2026-12-24'],
  ['in December 2026', '2026-12-01', '2026-12-24'],
  ['in December 2025', '2025-12-01', '2025-12-31'],
  ['on December 20, 2026', '2026-12-20', '2026-12-20'],
  ['from 28 December 2025 to 3 January 2026', '2025-12-28', '2026-01-03'],
  ['from November to January 2026', '2025-11-01', '2026-01-31'],
  ['last November', '2026-11-01', '2026-11-30'],
  ['last December', '2025-12-01', '2025-12-31'],
  ['last December 2025', '2025-12-01', '2025-12-31'],
  ['in 2025', '2025-01-01', '2025-12-31'],
  ['in 2026', '2026-01-01', '2026-12-24'],
])('“%s” is %s to %s', (text, since, until) => {
  const sentence = openSentence(text)
  expect(takeDays(sentence, TODAY)).toEqual({ since, until })
  expect(sentence.left().filter((words) => words !== 'sales')).toEqual([])
})

test.each([
  ['from December 1 to December 31', TODAY, '2026-12-01', '2026-12-24'],
  ['from Monday to Friday', TODAY, '2026-12-21', '2026-12-24'],
  ['December 28 to January 3', '2027-01-01', '2026-12-28', '2027-01-01'],
  ['in the first week of January', '2027-01-04', '2027-01-01', '2027-01-04'],
  ['from January to December', '2027-01-04', '2026-01-01', '2026-12-31'],
  ['from the 1st to the 31st', '2027-01-04', '2026-12-01', '2026-12-31'],
  ['this weekend', '2027-01-02', '2027-01-02', '2027-01-02'],
  ['this weekend', '2027-01-03', '2027-01-02', '2027-01-03'],
  ['this weekend', '2027-01-04', '2027-01-02', '2027-01-03'],
])('“%s”, said on %s, never ends before it begins', (text, today, since, until) => {
  expect(takeDays(openSentence(text), today)).toEqual({ since, until })
})

test.each([
  'next week',
  'on February 31',
  'in January 2027',
  'in 2027',
  'from June 20 to June 31',
  'tomorrow',
  'on Black Friday',
  'the marching band',
])('“%s” leaves unread words', (text) => {
  const sentence = openSentence(text)
  takeDays(sentence, TODAY)
  expect(sentence.left()).not.toEqual([])
})

test.each([
  ['on 12/24', 'on December 24', undefined],
  ['on 24/12', 'on December 24', undefined],
  ['on 5/5', 'on May 5', undefined],
  ['on 24.12.', 'on December 24', undefined],
  ['a return of 2.5 on 5.12', 'a return of 2.5 on December 5', undefined],
  ['on 12/05', 'on 12/05', 'Does 12/05 mean December 5 or May 12?'],
  ['40/50 and 24/12/2024', '40/50 and 24/12/2024', undefined],
])('“%s” is read as “%s”, and the question about it is %s', (text, written, question) => {
  expect(datesInWords(text)).toBe(written)
  expect(askWhichDay(datesInWords(text))).toBe(question)
})

test('dates show their year only when it is not the current one', () => {
  expect(daysInWords({ since: '2026-12-03', until: '2026-12-09' }, TODAY)).toBe(
    'from Dec 3 to Dec 9',
  )
  expect(daysInWords({ since: '2025-12-30', until: '2025-12-30' }, TODAY)).toBe('on Dec 30, 2025')
})
