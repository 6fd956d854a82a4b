import { use, useRef } from 'react'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { focusFieldEnd } from '../../kit/fields/focus-field-end.ts'
import { NoteComposer } from '../../kit/fields/note-composer.tsx'
import { usePressGuard } from '../../kit/layers/press-guard.tsx'
import { ViewBody, ViewHead, ViewSide } from '../../kit/layout/view-frame.tsx'
import { Badge } from '../../kit/look/badge.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { ShortcutHint } from '../../kit/look/kbd.tsx'
import { Spinner } from '../../kit/progress/spinner.tsx'
import { useLoneLetter } from '../../kit/watch/lone-letter.ts'
import { cn } from '../../lib/cn.ts'
import { formatLength } from '../../lib/format-time.ts'
import { typedSince } from '../../lib/typed-since.ts'
import { useResultNote } from '../../tasks/entry/result-note.ts'
import { parentOf } from '../../work/reading/parent-of.ts'
import type { ReviewVideo } from '../../work/results/review-queue.ts'
import { TEXT_FRAME } from '../editing/text-offer.ts'
import { aspectLabel } from '../items/aspect-label.ts'
import { fileShape } from '../items/file-shape.ts'
import { ListedRowsContext } from '../items/text-version.ts'
import { LIBRARY_COPY } from '../library-copy.ts'
import { useViewPlayer, VideoStage } from '../view/stage/video-stage.tsx'
import { NextVideos } from './next-videos.tsx'
import { REVIEW_COPY as COPY } from './review-copy.ts'
import { SpokenWords } from './spoken-words.tsx'
import { type AddText, useReview } from './use-review.ts'

interface ReviewContentProps {
  video: ReviewVideo
  /** False once there is a verdict on the video. */
  isWaiting: boolean
  /** The videos that are to be reviewed after this one, in order. */
  following: readonly ReviewVideo[]
  onShow: (video: ReviewVideo) => void
  onAddText: AddText
  onVerdict: (variantId: string, nextId: string | undefined) => void
}

/** Shows one video and asks for a verdict on it. */
export function ReviewContent(props: ReviewContentProps) {
  const { isWaiting, onShow, onAddText, onVerdict } = props
  const names = new Map(use(ListedRowsContext)().map((row) => [row.variantId, row.name]))
  // Videos may have been renamed in the Library.
  const renamed = (each: ReviewVideo) => ({ ...each, name: names.get(each.variantId) ?? each.name })
  const video = renamed(props.video)
  const following = props.following.map(renamed)
  const { variantId, name, url, poster, aspect, product } = video
  const { note, changeNote } = useResultNote(variantId)
  const field = useRef<HTMLTextAreaElement>(null)
  const { busy, verdict, approveAndAddText } = useReview(video, {
    onAddText,
    onVerdict() {
      // The operator may have gone on writing in the chat.
      changeNote((now) => typedSince(note, now))
      onVerdict(variantId, following[0]?.variantId)
    },
  })
  const { chatTitle, variant } = useOrigin(video)
  const hasNote = note.trim() !== ''
  // A video leaves the queue before the server has answered the operator's own verdict, so `busy`
  // counts too.
  const isDecided = !isWaiting && busy === null
  const { takesPress, region } = usePressGuard(`${variantId} ${video.version} ${isDecided}`)
  const approve = () => verdict('approve')
  // After sending a change request, the operator may still be typing when the next video appears.
  const pressLone = useLoneLetter()

  const file = { media: 'video', url: url ?? '', aspect } as const
  // The Library may have measured a different aspect ratio than the one that was ordered.
  const playable = { ...file, name, posterUrl: poster, aspect: fileShape(file) }
  const live = useViewPlayer(playable, {
    walk: walkOf(following, onShow),
    shortcuts: {
      ...(!hasNote && !isDecided && { a: () => takesPress() && pressLone(approve) }),
      c: () => focusFieldEnd(field.current),
    },
  })
  const script = variant?.version === video.version && variant.script?.trim()
  const length = live.duration
  // The file may have a different aspect ratio than the one that was ordered.
  const shape = live.size ? aspectLabel(live.size.width, live.size.height) : playable.aspect

  return (
    <>
      <ViewHead
        title={name}
        sub={[product, length > 0 && formatLength(length)].filter(Boolean).join(' · ')}
      />
      <ViewBody
        className={cn('animate-page-in transition-opacity duration-panel', busy && 'opacity-60')}
      >
        <VideoStage item={playable} live={live} autoPlay />
        <ViewSide foot={following.length > 0 && <NextVideos videos={following} onShow={onShow} />}>
          <div className="contents" {...region}>
            <div className="flex flex-col gap-2">
              <p className="mb-1 flex min-w-0 items-center gap-2 text-12 text-ink-3">
                <Badge tone={isDecided ? 'neutral' : 'blue'}>
                  {isDecided ? COPY.decided : LIBRARY_COPY.tags.review}
                </Badge>
                {chatTitle && <span className="truncate">{COPY.from(chatTitle)}</span>}
              </p>
              {isDecided ? (
                <Button size="lg" onClick={() => onVerdict(variantId, following[0]?.variantId)}>
                  {following.length > 0 ? COPY.next : COPY.close}
                </Button>
              ) : (
                <ApproveButtons
                  busy={busy}
                  hasNote={hasNote}
                  takesText={!shape || shape === TEXT_FRAME}
                  onApprove={approve}
                  onAddText={approveAndAddText}
                />
              )}
            </div>
            <div className="flex flex-col gap-3">
              <NoteComposer
                ref={field}
                aria-label={COPY.noteLabel}
                placeholder={COPY.note}
                rows={3}
                value={note}
                onValueChange={(text) => changeNote(() => text)}
                onSend={() => verdict('decline', note.trim())}
                // Once the field loses the focus, the window's shortcuts work again.
                onLeave={() => field.current?.blur()}
                hint={COPY.noteHint((variant?.version ?? 1) + 1)}
                sending={busy === 'decline'}
                disabled={busy !== null && busy !== 'decline'}
              />
              {!isDecided && (
                <p className="text-13 text-ink-3">
                  {COPY.notWorth}{' '}
                  <Button
                    variant="link"
                    size="sm"
                    onClick={() => verdict('skip')}
                    {...stateOf(busy, hasNote)}
                  >
                    {COPY.reject}
                  </Button>
                </p>
              )}
            </div>
          </div>
          {script && <SpokenWords script={script} live={live} />}
        </ViewSide>
      </ViewBody>
    </>
  )
}

interface ApproveButtonsProps {
  busy: ReturnType<typeof useReview>['busy']
  /** Whether a change request is typed but not sent. */
  hasNote: boolean
  /** Whether the text editor supports the video's aspect ratio. */
  takesText: boolean
  onApprove: () => void
  onAddText: () => void
}

function ApproveButtons({ busy, hasNote, takesText, onApprove, onAddText }: ApproveButtonsProps) {
  const state = stateOf(busy, hasNote)
  return (
    <>
      <Button variant="primary" size="lg" onClick={onApprove} {...state}>
        {busy === 'approve' ? <Spinner size="sm" tone="current" /> : <Icon name="check" />}
        {COPY.approve}
        <ShortcutHint label="A" />
      </Button>
      {takesText && (
        <Button onClick={onAddText} {...state}>
          {busy === 'text' ? <Spinner size="sm" /> : <Icon name="scissors" />}
          {COPY.addText}
        </Button>
      )}
    </>
  )
}

/** Disables a button whose verdict would discard a typed change request. */
const stateOf = (busy: ApproveButtonsProps['busy'], hasNote: boolean) =>
  hasNote
    ? { disabled: true, title: COPY.noteFirst, className: 'disabled:pointer-events-auto' }
    : { disabled: busy !== null }

/** The arrow keys step through all videos in the queue and wrap around. */
function walkOf(following: readonly ReviewVideo[], onShow: (video: ReviewVideo) => void) {
  const [next] = following
  const before = following.at(-1)
  if (!next || !before) return undefined
  return {
    index: 1,
    total: following.length + 1,
    onNext: () => onShow(next),
    onPrev: () => onShow(before),
  }
}

/** The title of the chat that requested the video, and the video's variant. */
function useOrigin({ ticketId, variantId }: ReviewVideo) {
  const tickets = usePlivan((state) => state.tickets)
  const ticket = tickets[ticketId]
  return {
    chatTitle: ticket && (parentOf(ticket, tickets) ?? ticket).title,
    variant: ticket?.variants.find(({ id }) => id === variantId),
  }
}
