import { namesIn } from './names-in.ts'

export const capital = (name: string) => name.charAt(0).toUpperCase() + name.slice(1)

/** Separates the name that a text gives explicitly from the rest of the text. */
export function splitOffName(said: string): { name?: string; note: string } {
  const { called } = namesIn(said)
  if (!called) return { note: said }
  return { name: capital(called.name), note: said.replace(called.words, '').trim() }
}
