import { expect, test } from 'vitest'
import {
  chapterLabel,
  chapterStepIndices,
  resolveStep,
  TOUR_STEPS,
  tourChapters,
  tourSteps,
} from './tour-steps.ts'

/** Returns a page that contains only these elements. */
const pageWith = (...names: string[]) =>
  ({
    querySelector: (selector: string) =>
      names.some((name) => selector.includes(`"${name}"`)) ? {} : null,
  }) as unknown as ParentNode

const scriptStep = TOUR_STEPS[6]

test.each([
  [['plivan-first-visual', 'plivan-script-step'], 'plivan-first-visual', true],
  [['plivan-kind-step'], 'plivan-kind-step', false],
  [['plivan-script-step', 'plivan-kind-step'], 'plivan-script-step', false],
  [[], 'plivan-script-step', false],
])('on a page with %j the step points at "%s"', (names, anchor, first) => {
  if (!scriptStep) throw new Error('The tour has lost a step')
  const resolved = resolveStep(scriptStep, pageWith(...names))
  expect(resolved).toMatchObject({ first })
  expect(resolved.selector).toContain(anchor)
  expect(resolved.title === scriptStep.title).toBe(!first)
})

test('the tour for sellers leaves out the wizard, and begins with the trends', () => {
  expect([tourSteps('enterprise').length, tourSteps('ads').length]).toEqual([11, 8])
  expect(tourSteps('ads')[0]?.selector).toContain('home-trends')
  expect(chapterStepIndices('library', 'ads')).toEqual([5])
  expect(chapterLabel('tasks', 'ads')).toBe('Generate')
})

test('every step belongs to one chapter, and the chapters are in the order of the steps', () => {
  for (const platform of ['ads', 'enterprise'] as const) {
    const places = tourChapters(platform).flatMap(({ id }) => chapterStepIndices(id, platform))
    expect(places).toEqual(tourSteps(platform).map((_step, index) => index))
  }
})
