import type { CreateTextVersion } from '@plivan/contract/records/library-text.ts'
import { z } from 'zod'
import { create } from 'zustand'
import { api } from '../../core/api/api.ts'
import { onUserLeft } from '../../core/sign-out.ts'
import { keepUnsent } from '../../core/storage/keep-unsent.ts'
import type { EditedItem } from '../state/unsaved-edits.ts'

const SaveSchema = z.object({
  /** Sent with the save, so that the server can find the saved item later. */
  key: z.string(),
  name: z.string(),
  /** The saved content, as JSON. */
  content: z.string(),
})
type Save = z.infer<typeof SaveSchema>

/**
 * Saves whose outcome is unknown, by the id of the edited item. They survive a closed or reloaded
 * window and an expired session.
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

/** An earlier save of the same content whose outcome is unknown, even if it had another name. */
function unsure(id: string, body: CreateTextVersion) {
  const save = useSaves.getState()[id]
  return save?.content === contentOf(body) ? save : undefined
}

/** Looks for the item that an earlier, unanswered save may have created. */
export async function findSaved({ id, assetId }: EditedItem, body: CreateTextVersion) {
  const save = unsure(id, body)
  return save && api.library.findTextVersion(assetId, { ...body, name: save.name }, save.key)
}

/**
 * Saves a text as a new item. Saving the same content again creates no duplicate until `forgetSave`
 * is called.
 */
export async function saveOnce(edited: EditedItem, body: CreateTextVersion) {
  const { id, assetId } = edited
  const { name } = body
  const earlier = unsure(id, body)
  const made = await findSaved(edited, body)
  const key = earlier?.key ?? crypto.randomUUID()
  setUnsure(id, { key, name: made?.name ?? name, content: contentOf(body) })
  const item = made ?? (await api.library.createTextVersion(assetId, body, key))
  // An earlier save may have used another name. If there was none, the item keeps the name that the
  // server chose.
  return earlier && item.name !== name ? api.library.rename(item.id, name) : item
}

/** Whether a save is under way or its outcome is unknown. */
export const isSaving = (id: string) => Boolean(useSaves.getState()[id])

export const forgetSave = (id: string) => setUnsure(id, null)
