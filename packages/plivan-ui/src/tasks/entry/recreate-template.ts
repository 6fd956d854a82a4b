import { track } from '../../core/analytics/track.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { COMPOSE_COPY } from '../compose/box/compose-copy.ts'
import {
  isRequestFile,
  isTemplateClip,
  templateClipSource,
} from '../compose/drafts/draft-source.ts'
import { beginFilling, endFilling } from '../compose/start/filling.ts'
import { templateClipFile } from '../compose/start/template-clip.ts'
import { composeFiles, type Template, useComposeStore } from './compose-store.ts'

const COPY = COMPOSE_COPY.template

/** Puts an ad that is to be remade into the message box, in place of a previous one. */
export async function recreateTemplate(template: Template) {
  removeRequestFiles()
  removeTemplateClip()
  useComposeStore.getState().recreate(template)
  const wanted = beginFilling()
  try {
    if (!template.example) await attachClip(template, wanted)
  } catch (error) {
    if (!wanted()) return
    track('recreate_clip_attach_failed', { template_id: template.id })
    toast.error(COPY.clipFailed, { source: 'tasks_template_clip_attach', error })
  }
  if (wanted()) endFilling()
}

export function stopRecreating() {
  stopTemplateClip()
  useComposeStore.getState().stopRecreating()
}

/** Puts a ready-made request into the message box, in place of a template or a previous request. */
export function fillRequest(words: string) {
  removeRequestFiles()
  const { template, takeIdea } = useComposeStore.getState()
  if (template) stopTemplateClip()
  takeIdea(words)
}

async function attachClip(template: Template, wanted: () => boolean) {
  const file = await templateClipFile(template)
  if (!wanted()) return
  composeFiles.enqueue([file], {
    source: templateClipSource(template.id),
    label: template.ad ? COPY.preview : COPY.clip,
    role: 'reference',
  })
}

/** If the operator has changed the request, its files stay. */
function removeRequestFiles() {
  const { words, idea } = useComposeStore.getState()
  if (idea && words.endsWith(idea)) removeFiles(isRequestFile)
}

/** Removes the template's film, or stops waiting for it if it is still loading. */
function stopTemplateClip() {
  removeTemplateClip()
  endFilling()
}

const removeTemplateClip = () => removeFiles(isTemplateClip)

function removeFiles(isMeant: typeof isTemplateClip) {
  const { drafts } = composeFiles.store.getState()
  composeFiles.remove(...drafts.filter(isMeant).map(({ key }) => key))
}
