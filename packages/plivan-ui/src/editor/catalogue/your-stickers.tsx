import type { Sticker } from '@plivan/contract/records/account.ts'
import { type ComponentProps, useRef } from 'react'
import { Icon } from '../../kit/look/icon.tsx'
import { CdnImg } from '../../kit/media/cdn-img.tsx'
import { Spinner } from '../../kit/progress/spinner.tsx'
import { cn } from '../../lib/cn.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'
import { PICTURE_ACCEPT } from '../entry/sticker-pictures.ts'

const { stickers: COPY, add: ADD } = TEXT_EDITOR_COPY

export type MineTile = { kind: 'upload' | 'add-logo' } | { kind: 'picture'; sticker: Sticker }

export function mineTiles(stickers: readonly Sticker[], canAddLogo: boolean): MineTile[] {
  const logo = stickers.find(({ from }) => from === 'logo')
  const others = stickers.filter(({ from }) => from !== 'logo')
  return [
    { kind: 'upload' },
    ...(logo ? [pictureTile(logo)] : canAddLogo ? [{ kind: 'add-logo' as const }] : []),
    ...others.map(pictureTile),
  ]
}

const pictureTile = (sticker: Sticker): MineTile => ({ kind: 'picture', sticker })

export function mineMatches(tile: MineTile, query: string) {
  const words =
    tile.kind === 'picture'
      ? `${tile.sticker.name} ${COPY.search[tile.sticker.from === 'logo' ? 'logo' : 'sticker']}`
      : COPY.search[tile.kind]
  return words.toLowerCase().includes(query.trim().toLowerCase())
}

interface YourStickersProps {
  tiles: readonly MineTile[]
  /** The tiles that match the search. */
  visible: readonly MineTile[]
  ready: boolean
  uploading: boolean
  /** True when editing a still picture. */
  picture: boolean
  onPicture: (sticker: Sticker) => void
  onUpload: (file: File) => void
  onLogoSettings?: () => void
}

/** The shop's own pictures, which can be added to the video. */
export function YourStickers({
  tiles,
  visible,
  ready,
  uploading,
  picture,
  onPicture,
  onUpload,
  onLogoSettings,
}: YourStickersProps) {
  const picker = useRef<HTMLInputElement>(null)
  const closed = !ready || uploading
  const isHidden = (tile: MineTile) => !visible.includes(tile)
  return (
    <section aria-label={COPY.title} hidden={visible.length === 0}>
      <h3 className="pb-2 text-13 font-semibold text-ink-1">{COPY.title}</h3>
      <div className="grid grid-cols-4 gap-2">
        {tiles.map((tile) => {
          if (tile.kind === 'picture') {
            const { id, name, url } = tile.sticker
            return (
              <Tile
                key={id}
                hidden={isHidden(tile)}
                title={name}
                aria-label={picture ? ADD.putOnPicture(name, false) : ADD.putOnVideo(name)}
                disabled={!ready}
                onClick={() => onPicture(tile.sticker)}
                name={name}
              >
                <CdnImg src={url} alt="" drawn={56} className="size-full object-contain p-1.5" />
              </Tile>
            )
          }
          const isUpload = tile.kind === 'upload'
          return (
            <Tile
              key={tile.kind}
              hidden={isHidden(tile)}
              title={isUpload ? COPY.uploadHint : COPY.addLogoHint}
              disabled={!ready}
              // Not `disabled`, because the button would lose the focus and the editor's shortcuts
              // would stop working.
              aria-disabled={isUpload && uploading}
              onClick={isUpload ? () => picker.current?.click() : onLogoSettings}
              name={isUpload ? (uploading ? COPY.uploading : COPY.upload) : COPY.addLogo}
              dashed
            >
              {isUpload && uploading ? (
                <Spinner size="sm" />
              ) : (
                <Icon name={isUpload ? 'upload' : 'image'} />
              )}
            </Tile>
          )
        })}
      </div>
      <input
        ref={picker}
        type="file"
        accept={PICTURE_ACCEPT}
        disabled={closed}
        tabIndex={-1}
        aria-label={COPY.upload}
        className="hidden"
        onChange={({ target }) => {
          const [file] = target.files ?? []
          // Lets the operator pick the same file again.
          target.value = ''
          if (file) onUpload(file)
        }}
      />
    </section>
  )
}

const Tile = ({
  name,
  dashed = false,
  children,
  ...rest
}: ComponentProps<'button'> & { name: string; dashed?: boolean }) => (
  <button type="button" className="group/tile flex min-w-0 flex-col gap-1 text-left" {...rest}>
    <span
      className={cn(
        'flex aspect-square w-full items-center justify-center overflow-hidden rounded-sm text-ink-2 group-hover/tile:outline-2 group-hover/tile:outline-blue',
        dashed
          ? 'border border-dashed border-line-4'
          : 'bg-linear-to-b from-[#33333d] to-[#1b1b21]',
      )}
    >
      {children}
    </span>
    <span className="line-clamp-2 text-11 text-ink-2">{name}</span>
  </button>
)
