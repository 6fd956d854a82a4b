import { type CreateTicket, LIBRARY_EDIT_LABEL } from '@plivan/contract/records/ticket-create.ts'
import type { UploadRole } from '@plivan/contract/records/upload.ts'
import { mediaOfWords } from '../../../work/results/ticket-media.ts'
import type { NewChatEdit } from '../../../work/start/chat-arrival.ts'
import { FROM_ATTACHMENTS, ownProductLine } from '../../../work/start/request-lines.ts'
import type { Template } from '../../entry/compose-store.ts'
import { chatTitle, taskTitle } from './chat-title.ts'
import { REQUEST_COPY as COPY } from './new-chat-copy.ts'

const TEMPLATE_LABEL_PREFIX = 'template:'
/** The server refuses longer labels. */
const LABEL_MAX = 40

/** The product that a chat is about: one of the account's, or one that a photo shows. */
export interface ComposeProduct {
  name: string
  /** Null for a photo. */
  slug: string | null
}

export interface ComposeInput {
  words: string
  template: Template | null
  templateFiles: {
    /** The name of the template's film among the attachments. */
    clip: string | null
  }
  edit: Pick<NewChatEdit, 'assetId' | 'name'> | null
  projectId: string | null
  products: readonly ComposeProduct[]
  attachmentIds: readonly string[]
  /** By upload id. */
  attachmentRoles: Readonly<Record<string, UploadRole>>
  attachmentRoleTexts: Readonly<Record<string, string>>
}

/** Builds the request that starts a chat from the content of the message box. */
export function composeTicketBody(input: ComposeInput): CreateTicket {
  const { template, edit, projectId, products, attachmentIds } = input
  const words = input.words.trim()
  const roles = pick(input.attachmentRoles, (id) => attachmentIds.includes(id))
  const roleTexts = pick(input.attachmentRoleTexts, (id) => roles?.[id] === 'other')
  const [product] = products
  return {
    title: edit ? taskTitle(COPY.editTitle(edit.name, words)) : chatTitle(words, template),
    request: requestLines(words, input).join('\n\n'),
    priority: 'medium',
    labels: labelsOf(template, edit !== null),
    attachmentIds: [...attachmentIds],
    ...(roles && { attachmentRoles: roles }),
    ...(roleTexts && { attachmentRoleTexts: roleTexts }),
    ...(projectId && { projectId }),
    ...(template?.example && !edit && { exampleAdId: template.id }),
    ...(edit && { referenceAssetId: edit.assetId }),
    ...(product?.slug && { chatProduct: { product: product.slug, productName: product.name } }),
    autoExecute: false,
  }
}

function requestLines(words: string, { template, templateFiles, products }: ComposeInput) {
  const lines = [
    words,
    template && !mediaOfWords(words) && COPY.makeVideo,
    template && templateLine(template, templateFiles.clip),
    ...products.map(({ name, slug }) =>
      slug === null ? ownProductLine(name) : COPY.ownProduct(name, slug),
    ),
  ].filter((line) => typeof line === 'string' && line !== '')
  return lines.length > 0 ? lines : [FROM_ATTACHMENTS]
}

function templateLine({ name, ad, example }: Template, clip: string | null) {
  if (ad) return COPY.copyTemplateAd(ad)
  if (example) return COPY.copyExampleAd(name)
  return clip && COPY.followTemplateClip(clip)
}

function labelsOf(template: Template | null, isEdit: boolean) {
  if (isEdit) return [LIBRARY_EDIT_LABEL]
  return template ? [templateLabel(template)] : []
}

/** Marks a chat that was made from a template. */
const templateLabel = ({ id }: Template) => (TEMPLATE_LABEL_PREFIX + id).slice(0, LABEL_MAX)

/** Returns undefined if no entry is left. */
function pick<Value>(record: Readonly<Record<string, Value>>, isWanted: (id: string) => boolean) {
  const entries = Object.entries(record).filter(([id]) => isWanted(id))
  return entries.length > 0 ? Object.fromEntries(entries) : undefined
}
