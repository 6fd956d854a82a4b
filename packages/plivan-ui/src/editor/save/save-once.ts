import type { CreateTextVersion } from '@plivan/contract/records/library-text.ts'
import { z } from 'zod'
import { create } from 'zustand'
import { api } from '../../core/api/api.ts'
import { onUserLeft } from '../../core/sign-out.ts'
import { keepUnsent } from '../../core/storage/keep-unsent.ts'
import type { Edited } from '../state/unsaved-edits.ts'

const SaveSchema = z.object({
  /** Under which the server knows it. */
  key: z.string(),
  name: z.string(),
  /** What was saved, as text. */
  content: z.string(),
})
type Save = z.infer<typeof SaveSchema>

/**
 * The saves of which nobody knows what became, by the id of what was edited. They outlive the window,
 * which may close or be loaded again while one is on its way, and a session that expires.
 */
const useSaves = create<Readonly<Record<string, Save>>>(() => ({}))
onUserLeft(() => useSaves.setState({}, true))
keepUnsent(useSaves, {
  name: 'text-saves',
  schema: z.record(z.string(), SaveSchema),
  written: (saves) => (Object.keys(saves).length > 0 ? saves : null),
  putBack: (saves) => saves,
})

function setUnsure(id: string, save: Save | null) {
  const { [id]: _, ...others } = useSaves.getState()
  useSaves.setState(save ? { ...others, [id]: save } : others, true)
}

const contentOf = (body: CreateTextVersion) => JSON.stringify({ ...body, name: undefined })

/** An earlier save of the same content, under whatever name. */
function unsure(id: string, body: CreateTextVersion) {
  const save = useSaves.getState()[id]
  return save?.content === contentOf(body) ? save : undefined
}

/** What an earlier save has made, of which no answer came. */
export async function findSaved({ id, assetId }: Edited, body: CreateTextVersion) {
  const save = unsure(id, body)
  return save && api.library.findTextVersion(assetId, { ...body, name: save.name }, save.key)
}

/** Saves a text as a new item. Until it is forgotten, the same content makes no second one. */
export async function saveOnce(edited: Edited, body: CreateTextVersion) {
  const { id, assetId } = edited
  const { name } = body
  const earlier = unsure(id, body)
  const made = await findSaved(edited, body)
  const key = earlier?.key ?? crypto.randomUUID()
  setUnsure(id, { key, name: made?.name ?? name, content: contentOf(body) })
  const item = made ?? (await api.library.createTextVersion(assetId, body, key))
  // Only an earlier save may have had another name. What the server calls a new one counts.
  return earlier && item.name !== name ? api.library.rename(item.id, name) : item
}

/** Whether a save is not known to be over. */
export const isSaving = (id: string) => Boolean(useSaves.getState()[id])

export const forgetSave = (id: string) => setUnsure(id, null)
