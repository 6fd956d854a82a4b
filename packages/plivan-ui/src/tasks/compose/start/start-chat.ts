import { usePlivan } from '../../../core/store/plivan-store.ts'
import { toastWithUndo, UNDO_MS } from '../../../kit/layers/toast.tsx'
import { isStillSentText, typedSince } from '../../../lib/typed-since.ts'
import { showFailure } from '../../../work/answers/show-result.ts'
import { mediaOfWords } from '../../../work/results/ticket-media.ts'
import { startFailure, startTicket } from '../../../work/start/start-ticket.ts'
import { composeFiles, ownWords, useComposeStore } from '../../entry/compose-store.ts'
import { forgetFirstAd } from '../../entry/first-ad.ts'
import { COMPOSE_COPY } from '../box/compose-copy.ts'
import { doneUploads, isUnderWay, roleTextsOf, rolesOf } from '../drafts/attachment-draft.ts'
import { isProductDraft, isTemplateClip, productSlugOf } from '../drafts/draft-source.ts'
import { followupWordsNow, writeFollowup } from '../followup/followup-words.ts'
import { type ComposeProduct, composeTicketBody } from './compose-ticket-body.ts'

type Composed = ReturnType<typeof composedNow>

/** The current content of the message box. */
export const composedNow = () => ({
  ...useComposeStore.getState(),
  drafts: composeFiles.store.getState().drafts,
})

/** Whether there is something to send and no file is still loading. */
export const canSend = ({ words, template, filling, drafts }: Composed) =>
  !filling &&
  !drafts.some(isUnderWay) &&
  (words.trim() !== '' || template !== null || drafts.some(({ status }) => status === 'done'))

let isSending = false

/** Starts a chat. Returns null if the server refuses it or the operator signs out in the meantime. */
export async function startChat(composed: Composed, surface: string) {
  const products = productsOf(composed.drafts)
  const body = bodyOf(composed, products)
  const userId = usePlivan.getState().session?.user.id
  const facts = factsOf(composed, surface, products, body.attachmentIds)
  isSending = true
  try {
    const card = await startTicket(body, facts)
    if (card) {
      clearSent(composed, card.id)
      forgetFirstAd()
    }
    return card
  } catch (error) {
    if (usePlivan.getState().session?.user.id === userId) restoreRefused(composed)
    showFailure(error, 'tasks_chat_create', () => startFailure(error, COMPOSE_COPY.createFailed))
    return null
  } finally {
    isSending = false
  }
}

function bodyOf(composed: Composed, products: readonly ComposeProduct[]) {
  const { drafts } = composed
  // The service has its own pictures of the account's products.
  const attached = drafts.filter((draft) => productSlugOf(draft) === null)
  return composeTicketBody({
    ...composed,
    products,
    templateFiles: {
      clip: drafts.find((draft) => isTemplateClip(draft) && draft.status === 'done')?.name ?? null,
    },
    attachmentIds: doneUploads(attached).map(({ id }) => id),
    attachmentRoles: rolesOf(drafts),
    attachmentRoleTexts: roleTextsOf(drafts),
  })
}

const productsOf = (drafts: Composed['drafts']): ComposeProduct[] =>
  drafts
    .filter((draft) => isProductDraft(draft) && draft.status === 'done')
    .map((draft) => ({ name: draft.name, slug: productSlugOf(draft) }))

function factsOf(
  { words, fromIdea, edit, template, projectId }: Composed,
  surface: string,
  [product]: readonly ComposeProduct[],
  attachmentIds: readonly string[] = [],
) {
  const asked = mediaOfWords(words)
  return {
    origin: edit ? 'library_edit' : 'chat_box',
    surface: edit ? 'library_edit' : surface,
    kind: edit?.media ?? asked ?? (template ? 'video' : 'unspecified'),
    auto_execute: false,
    has_project: projectId !== null,
    template_id: edit ? undefined : template?.id,
    attachment_count: attachmentIds.length,
    prompt_length: words.trim().length,
    words_kind: asked ?? 'none',
    product_source: product ? (product.slug ? 'account_product' : 'uploaded_photo') : 'none',
    from_idea: fromIdea,
  }
}

/** Clears what was sent, but keeps what was written, chosen or attached since. */
function clearSent(sent: Composed, chatId: string) {
  const now = useComposeStore.getState()
  const isSame = now.template === sent.template
  // If another template was chosen since, the sent text now follows its prompt.
  const [said, held] = isSame ? [sent.words, now.words] : [ownWords(sent), ownWords(now)]
  const rest = typedSince(said, held)
  // Text that only continues or corrects the sent one belongs to this chat, unless the operator was
  // led to the box for a new request.
  const isOfChat =
    isSame && rest !== '' && now.focusRequest === sent.focusRequest && isStillSentText(said, held)
  if (isOfChat) writeFollowup(chatId, rest)
  now.clear()
  now.write(now.words.replace(held, () => (isOfChat ? '' : rest)))
  useComposeStore.setState({
    edit: now.edit === sent.edit ? null : now.edit,
    template: isSame ? null : now.template,
  })
  composeFiles.remove(...sent.drafts.map(({ key }) => key))
}

/** Restores a refused request that was cleared from the box in the meantime. */
function restoreRefused(sent: Composed) {
  const { template, focusRequest } = useComposeStore.getState()
  // The box still holds the request, possibly behind the prompt of a template chosen since.
  if (focusRequest === sent.focusRequest || (template && template !== sent.template)) return
  putBack(sent)
}

/** Offers to restore what was just cleared, unless it is being sent. */
export function offerRestore(before: Composed) {
  const isEmpty = before.words.trim() === '' && before.drafts.length === 0
  if (isEmpty || isSending) return
  toastWithUndo(COMPOSE_COPY.cleared, () => putBack(before), { duration: UNDO_MS })
}

/** Restores a request above whatever was written since. */
function putBack(before: Composed) {
  composeFiles.putBack(before.drafts)
  const { words, edit, template } = useComposeStore.getState()
  if (before.words && words.includes(before.words)) return
  useComposeStore.setState({
    words: [before.words, words].filter(Boolean).join('\n'),
    edit: edit ?? before.edit,
    template: template ?? before.template,
  })
}

/** Moves text to the new chat that was typed into the old box before the chat's page appeared. */
export function moveTypedWords(chatId: string) {
  const { words, write } = useComposeStore.getState()
  writeFollowup(chatId, (followupWordsNow(chatId) + words).trimStart())
  write('')
}
