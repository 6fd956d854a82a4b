import type { ComponentProps, ReactNode } from 'react'
import { cn } from '../../lib/cn.ts'
import { Button } from '../buttons/button.tsx'
import { PIECES_COPY } from '../copy/pieces-copy.ts'
import { Icon, type IconName } from '../look/icon.tsx'
import { CdnImg } from '../media/cdn-img.tsx'
import { useFailedFiles } from '../media/failed-files.ts'
import { Progress } from '../progress/progress.tsx'
import { Spinner } from '../progress/spinner.tsx'

export type FileRowState =
  | { phase: 'waiting' | 'saving' | 'done' | 'failed' }
  | { phase: 'uploading'; percent: number }

type FileRowProps = Omit<ComponentProps<'li'>, 'children'> & {
  name: string
  media: Extract<IconName, 'image' | 'video' | 'file'>
  picture?: string | null
  state: FileRowState
  /** The upload's progress or its error. */
  line: ReactNode
  onRetry?: () => void
  onRemove?: () => void
  removeTitle?: string
}

/** A file that is being uploaded, as a row of a list. */
export const FileRow = ({
  name,
  media,
  picture,
  state,
  line,
  onRetry,
  onRemove,
  removeTitle = PIECES_COPY.files.removeFile(name),
  className,
  ...rest
}: FileRowProps) => (
  <li
    data-slot="file-row"
    data-state={state.phase}
    className={cn(
      'flex min-h-14 items-center gap-3 border-line-1 py-2 not-first:border-t',
      className,
    )}
    {...rest}
  >
    <FilePicture media={media} picture={picture} />
    <div className="min-w-0 flex-1">
      <div className="truncate text-13 font-medium text-ink-1" title={name}>
        {name}
      </div>
      {state.phase === 'uploading' && state.percent > 0 && (
        <Progress value={state.percent} label={name} className="my-1" />
      )}
      {state.phase === 'failed' ? (
        <div role="alert" className="text-12 text-red-text">
          {line}
        </div>
      ) : (
        <div className="truncate text-12 text-ink-3">{line}</div>
      )}
    </div>
    <div className="flex shrink-0 items-center gap-1">
      {(state.phase === 'saving' || (state.phase === 'uploading' && state.percent === 0)) && (
        <Spinner className="mr-1.5" />
      )}
      {state.phase === 'done' && <Icon name="check" size={16} className="text-green-text" />}
      {onRetry && (
        <Button size="sm" aria-label={PIECES_COPY.files.retryFile(name)} onClick={onRetry}>
          <Icon name="refresh" />
          {PIECES_COPY.files.retry}
        </Button>
      )}
      {onRemove && (
        <Button
          size="icon-xs"
          variant="ghost"
          aria-label={PIECES_COPY.files.removeFile(name)}
          title={removeTitle}
          onClick={onRemove}
        >
          <Icon name="x" />
        </Button>
      )}
    </div>
  </li>
)

/** Shows the icon of the media type if there is no picture yet or it fails to load. */
function FilePicture({ media, picture }: Pick<FileRowProps, 'media' | 'picture'>) {
  const files = useFailedFiles()
  return picture && !files.hasFailed(picture) ? (
    <span className="relative size-9 shrink-0 overflow-hidden rounded-sm">
      <CdnImg
        src={picture}
        drawn={36}
        alt=""
        onError={() => files.fail(picture)}
        className="size-full object-cover"
      />
      <span className="absolute right-0.5 bottom-0.5 flex size-4 items-center justify-center rounded-xs bg-black/55 text-white">
        <Icon name={media} size={10} />
      </span>
    </span>
  ) : (
    <span className="flex size-9 shrink-0 items-center justify-center rounded-sm bg-glass-2 text-ink-3">
      <Icon name={media} size={16} />
    </span>
  )
}
