import { UploadZone } from '../../kit/fields/upload-zone.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { LoadingSpinner } from '../../kit/progress/spinner.tsx'
import { InlineError } from '../../kit/text/inline-error.tsx'
import { cn } from '../../lib/cn.ts'
import { PICTURE_GROUND } from '../entry/product-picture.tsx'
import { PRODUCTS_COPY } from '../products-copy.ts'
import type { ProductPhoto } from './use-product-photo.ts'

const COPY = PRODUCTS_COPY.photo

interface PhotoWellProps {
  photo: ProductPhoto
  /** The product's current picture, until another one is picked. */
  imageUrl?: string | null | undefined
  /** The product cannot be added without a photo. */
  missing?: boolean
  disabled?: boolean
  onPick: (file: File) => void
}

/** A square drop area for a photo, which then shows the photo. */
export function PhotoWell({ photo, imageUrl, missing, disabled = false, onPick }: PhotoWellProps) {
  const isUploading = photo.status === 'uploading'
  const picture = 'previewUrl' in photo ? photo.previewUrl : imageUrl
  const refusal = photo.status === 'error' ? photo.message : missing && COPY.missing
  return (
    <div className="flex w-58 shrink-0 flex-col gap-2 max-sm:w-full">
      <div className="relative aspect-square w-full">
        <UploadZone
          accept="image/*"
          title={COPY.title}
          hint={COPY.hint}
          disabled={disabled}
          aria-label={picture ? COPY.changeLabel : undefined}
          onFiles={([file]) => file && onPick(file)}
          className={cn(
            'peer size-full flex-col justify-center gap-2.5 text-center',
            picture && 'border-transparent',
            refusal && 'border-red',
          )}
        />
        {picture && (
          // Ignores the pointer, so that the square below still receives clicks and drops.
          <div className="pointer-events-none absolute inset-0 overflow-hidden rounded-md bg-bg-4 transition-opacity peer-data-over:opacity-40">
            <img
              src={picture}
              alt=""
              className={cn('size-full object-cover', PICTURE_GROUND, isUploading && 'opacity-40')}
            />
            {isUploading ? (
              <span role="status" className="absolute inset-0 grid place-items-center">
                <LoadingSpinner />
                <span className="sr-only">{COPY.uploading}</span>
              </span>
            ) : (
              <span className="absolute right-2 bottom-2 flex h-[30px] items-center gap-1.5 rounded-sm bg-black/55 px-3 text-13 font-medium text-white">
                <Icon name="image" size={14} />
                {COPY.change}
              </span>
            )}
          </div>
        )}
      </div>
      {refusal ? (
        <InlineError>{refusal}</InlineError>
      ) : (
        <p className="text-12 text-ink-3">{COPY.about}</p>
      )}
    </div>
  )
}
