import { track } from '../../core/analytics/track.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { COMPOSE_COPY } from '../compose/box/compose-copy.ts'
import { isTemplateClip, templateClipSource } from '../compose/drafts/draft-source.ts'
import { beginFilling, endFilling } from '../compose/start/filling.ts'
import { templateClipFile } from '../compose/start/template-clip.ts'
import { composeFiles, type Template, useComposeStore } from './compose-store.ts'

const COPY = COMPOSE_COPY.template

/** Puts an ad into the message box that is to be made again, in place of another one. */
export async function recreateTemplate(template: Template) {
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
  removeTemplateClip()
  endFilling()
  useComposeStore.getState().stopRecreating()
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

function removeTemplateClip() {
  const { drafts } = composeFiles.store.getState()
  composeFiles.remove(...drafts.filter(isTemplateClip).map(({ key }) => key))
}
