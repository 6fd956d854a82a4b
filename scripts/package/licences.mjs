import { readdirSync, readFileSync } from 'node:fs'
import { basename, join } from 'node:path'
import { projectFolder } from '../project.mjs'

const at = (path) => join(projectFolder, path)

/** Folders whose styles, fonts and programs are shipped but not listed by the bundler. */
const BESIDE_SCRIPTS = [
  'node_modules/tailwindcss',
  'node_modules/@fontsource-variable',
  'packages/plivan-ui/src/overlays/looks/fonts',
  'node_modules/@napi-rs',
]

/** The licences of everything that is bundled with these programs, as one text. */
export function licencesOf(programs) {
  const licences = new Map()
  for (const program of programs) {
    for (const { name, version, identifier, text } of readList(program)) {
      licences.set(`${name} ${version}`, text ?? identifier)
    }
  }
  for (const folder of BESIDE_SCRIPTS) {
    for (const path of readdirSync(at(folder), { recursive: true })) {
      if (!/licen[cs]e|^OFL/i.test(basename(path))) continue
      licences.set(
        join(basename(folder), path),
        readFileSync(at(join(folder, path)), 'utf8').trim(),
      )
    }
  }
  const line = '='.repeat(80)
  return [...licences].map(([name, text]) => `${line}\n${name}\n${line}\n\n${text}\n`).join('\n')
}

const readList = (program) => JSON.parse(readFileSync(at(`dist/${program}/licences.json`), 'utf8'))
