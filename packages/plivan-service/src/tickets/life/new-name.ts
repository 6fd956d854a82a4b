import { escaped } from '@plivan/contract/word-patterns.ts'
import { calledIn } from './names-told.ts'
import { capital } from './photographed.ts'

/** What a note says before and after the new name that it gives to a thing, if it gives one. */
export function besideNewName(note: string, before = '') {
  const called = calledIn(note)
  if (!called) return undefined
  // "Wrong name, it's called Tour Saddle, not Leather Saddle"
  const refused = new RegExp(
    String.raw`\b(?:that['’]?s )?(?:the )?wrong name\b[,.!:;]*|,? (?:and )?not (?:(?:the|my|our) )?${escaped(before)}(?![\p{L}\d])`,
    'giu',
  )
  const [start = '', end = ''] = note
    .split(called.words)
    .map((words) => words.replaceAll(refused, ''))
  return { name: capital(called.name), start, end }
}

/** "It's called Tour Saddle" changes the name on a film as “Leather Saddle” to “Tour Saddle” does. */
export function withNameQuoted(note: string, before = '') {
  const told = before && besideNewName(note, before)
  return told ? `${told.start}change “${before}” to “${told.name}”${told.end}` : note
}

/** The name that a note gives to a thing, and what else it says. */
export function nameApart(said: string, before?: string) {
  const told = besideNewName(said, before)
  return told ? { name: told.name, note: told.start + told.end } : { note: said }
}
