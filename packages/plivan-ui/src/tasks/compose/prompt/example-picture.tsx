import { COMPOSE_COPY } from '../box/compose-copy.ts'
import { Thumb } from './thumb.tsx'

const COPY = COMPOSE_COPY.template

interface ExamplePictureProps {
  title: string
  poster: string | null | undefined
  disabled: boolean
  onRemove: () => void
}

/** The ad that the new chat makes again. */
export const ExamplePicture = ({ title, poster, disabled, onRemove }: ExamplePictureProps) => (
  <Thumb
    title={title}
    removeLabel={COPY.removeExample}
    disabled={disabled}
    onRemove={onRemove}
    className="[&>[data-remove]]:opacity-100"
  >
    {poster && <img src={poster} alt="" className="size-full rounded-md object-cover" />}
    <span className="absolute inset-x-0 bottom-0 rounded-b-md bg-linear-to-t from-black/75 to-transparent pt-3 pb-1 text-center text-11 font-medium text-white">
      {COPY.example}
    </span>
  </Thumb>
)
