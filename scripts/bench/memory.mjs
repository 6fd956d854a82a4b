import { readdirSync, readFileSync } from 'node:fs'

const read = (path) => {
  try {
    return readFileSync(path, 'utf8')
  } catch {
    // The process has ended.
    return ''
  }
}
const numberIn = (text, field) =>
  Number(new RegExp(`^${field}:\\s+(\\d+)`, 'm').exec(text)?.[1] ?? 0)

/** The memory of a process and all its children, in MB. Shared pages are split among them. */
export function memoryOf(root) {
  const parents = readdirSync('/proc')
    .filter((name) => /^\d+$/.test(name))
    .map((id) => [Number(id), numberIn(read(`/proc/${id}/status`), 'PPid')])
  const family = new Set([root])
  // A child may have a lower process id than its parent, so one pass is not enough.
  for (let known = 0; known !== family.size;) {
    known = family.size
    for (const [id, parent] of parents) if (family.has(parent)) family.add(id)
  }
  const sizes = [...family].map((id) => numberIn(read(`/proc/${id}/smaps_rollup`), 'Pss'))
  return sizes.reduce((sum, size) => sum + size, 0) / 1024
}
