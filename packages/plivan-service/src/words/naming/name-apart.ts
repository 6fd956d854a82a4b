import { namesIn } from './names-in.ts'

export const capital = (name: string) => name.charAt(0).toUpperCase() + name.slice(1)

/** The name that some words give to a thing outright, and what else they say. */
export function nameApart(said: string): { name?: string; note: string } {
  const { called } = namesIn(said)
  if (!called) return { note: said }
  return { name: capital(called.name), note: said.replace(called.words, '').trim() }
}
