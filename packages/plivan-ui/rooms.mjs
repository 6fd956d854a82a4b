import { posix, relative, sep } from 'node:path'
import { fileURLToPath } from 'node:url'

/** The rooms of `src` under the areas, each of which imports only those before it. */
const BELOW = ['lib', 'core', 'kit', 'frame', 'work']
/** Stand above the areas, which are all other folders, so that no area imports them. */
const ABOVE = ['shell', 'mock']
/** Helps the tests of every room. */
const TESTING = 'testing'

/** The areas in which the order of the folders counts too. */
const INSIDE = {
  assistant: ['support', 'skills', 'conversation', 'dock'],
  campaigns: ['state', 'rows', 'checks', 'publish', 'operations', 'forms', 'pages'],
  suggestions: ['engine', 'marks', 'execution'],
  data: ['figures', 'home', 'reads', 'ask', 'sections', 'board', 'page'],
  editor: ['document', 'layers', 'state', 'stage', 'timeline', 'panels', 'catalogue', 'save'],
  tasks: ['model', 'state', 'parts', 'review', 'results', 'thread', 'chats'],
  wizard: ['plan', 'scripts', 'brief', 'state', 'memory', 'parts', 'steps', 'page'],
}

const SOURCES = fileURLToPath(new URL('src', import.meta.url))

/** Says why a file may not import another one, or null. Both paths begin in `src`. */
export function refusalOf(file, imported) {
  const [room, folder] = file.split('/')
  const [otherRoom, otherFolder] = imported.split('/')
  // The files beside the rooms, which put them together, may import everything.
  const isFree = !folder || !otherFolder || [room, otherRoom].includes(TESTING)
  if (isFree) return null
  if (room === otherRoom) return insideRefusalOf(room, folder, otherFolder)
  if (heightOf(otherRoom) > heightOf(room)) {
    return `"${room}" stands below "${otherRoom}" and cannot import it. Hand it in or register it.`
  }
  const isArea = heightOf(otherRoom) === BELOW.length
  return isArea && !ABOVE.includes(room) && otherFolder !== 'entry'
    ? `Other areas reach "${otherRoom}" only through its "entry".`
    : null
}

function heightOf(room) {
  if (ABOVE.includes(room)) return BELOW.length + 1 + ABOVE.indexOf(room)
  return BELOW.includes(room) ? BELOW.indexOf(room) : BELOW.length
}

function insideRefusalOf(area, folder, otherFolder) {
  const order = INSIDE[area] ?? []
  return order.includes(folder) && order.indexOf(otherFolder) > order.indexOf(folder)
    ? `Inside "${area}", "${folder}" stands before "${otherFolder}" and cannot import it.`
    : null
}

function create(context) {
  const file = relative(SOURCES, context.filename).replaceAll(sep, posix.sep)
  function check({ source }) {
    const path = source?.value
    if (typeof path !== 'string' || !path.startsWith('.')) return
    const message = refusalOf(file, posix.join(posix.dirname(file), path))
    if (message) context.report({ node: source, message })
  }
  return {
    ImportDeclaration: check,
    ImportExpression: check,
    ExportNamedDeclaration: check,
    ExportAllDeclaration: check,
  }
}

/** For the linter, which takes a plugin as a default export. */
export default { meta: { name: 'rooms' }, rules: { 'import-order': { create } } }
