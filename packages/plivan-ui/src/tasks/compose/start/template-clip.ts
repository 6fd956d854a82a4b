import { TEMPLATE_CLIPS } from '../../../home/entry/template-clips.ts'
import type { Template } from '../../entry/compose-store.ts'
import { COMPOSE_COPY } from '../box/compose-copy.ts'

/** The film of a template that comes with the application. */
export async function templateClipFile({ id, name }: Pick<Template, 'id' | 'name'>) {
  const clip = await TEMPLATE_CLIPS[id]?.()
  if (!clip) throw new Error(`No clip for the template ${id}`)
  return dataUrlToFile(clip, `${COMPOSE_COPY.template.clipName(name)}.mp4`)
}

/** Decodes a data URL by hand, because the page's security policy forbids `fetch` to read it. */
export function dataUrlToFile(dataUrl: string, name: string) {
  const comma = dataUrl.indexOf(',')
  const head = dataUrl.slice(0, comma)
  const body = dataUrl.slice(comma + 1)
  const type = /^data:([^;,]+)/.exec(head)?.[1] ?? 'application/octet-stream'
  const text = head.includes(';base64') ? atob(body) : decodeURIComponent(body)
  return new File([Uint8Array.from(text, (letter) => letter.charCodeAt(0))], name, { type })
}
