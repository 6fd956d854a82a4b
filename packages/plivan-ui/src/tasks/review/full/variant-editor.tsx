import type { LibraryItem } from '@plivan/contract/records/library.ts'
import type { Ticket } from '@plivan/contract/records/ticket.ts'
import type { Variant } from '@plivan/contract/records/variant.ts'
import { useMountedRef } from '../../../kit/watch/mounted-ref.ts'
import { useChatVideoEditor } from '../../../library/entry/chat-video-editor.ts'
import { VideoEditorBanner } from '../../../library/entry/video-editor-banner.tsx'
import { gatePending } from '../../../work/results/to-review.ts'
import type { PanelCard } from '../panel/panel-model.ts'
import { REVIEW_COPY } from '../review-copy.ts'
import { approveNow } from '../verdicts/held-approvals.ts'
import { reviewDesk } from '../verdicts/review-desk.ts'

const COPY = REVIEW_COPY.editor

/** The only aspect ratio that the editor supports. */
const TEXT_FRAME = '9:16'

type Aspect = LibraryItem['aspect']

/** "open" for a result that can be edited, "save" for one that must be approved first, or null. */
function chatVideoOffer({ id, url, status }: Variant, ticket: Ticket, aspect: Aspect) {
  if (!url || (aspect && aspect !== TEXT_FRAME)) return null
  if (status === 'approved' || status === 'done') return 'open'
  return gatePending(ticket).some((variant) => variant.id === id) ? 'save' : null
}

interface VariantEditorProps {
  chatId: string
  card: PanelCard
  aspect: Aspect
  canApprove: boolean
}

/** Opens a finished video in the editor. A video that waits for a verdict is approved first. */
export function VariantEditor({
  chatId,
  card: { variant, ticket },
  aspect,
  canApprove,
}: VariantEditorProps) {
  const { opening, open } = useChatVideoEditor()
  const isShown = useMountedRef()
  const offer = chatVideoOffer(variant, ticket, aspect)
  if (!offer) return null
  // It takes time to find the video for the editor. If the operator has closed the view by then,
  // the video is not approved.
  const approve = async () =>
    isShown.current && approveNow(reviewDesk(chatId), variant, 'approve_for_editor')
  const approveAndOpenEditor = () =>
    open(variant, variant.ticketId, offer === 'save' ? approve : undefined)
  return (
    <VideoEditorBanner
      title={COPY.title}
      line={offer === 'save' ? COPY.opens : COPY.line}
      action={offer === 'save' ? COPY.approveAndOpen : COPY.open}
      src={variant.url || null}
      quiet={offer === 'save'}
      disabled={offer === 'save' && !canApprove}
      opening={opening === variant.id && COPY.opening}
      onAction={() => void approveAndOpenEditor()}
    />
  )
}
