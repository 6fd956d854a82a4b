import { ViewMedia, ViewSide, ViewStage } from '../../../kit/layout/view-frame.tsx'
import { useViewKeys } from '../../../kit/watch/view-keys.ts'
import { frameRatio } from '../stage/frame-ratio.ts'
import { VIEW_COPY } from '../view-copy.ts'
import type { ViewBodyProps } from '../view-props.ts'

/** A chat's result without a file, because it is still being made or has failed. */
export function NoFileBody({
  item,
  walk,
  shortcuts,
  placeholder = VIEW_COPY.noFile,
  yes,
  more,
}: Omit<ViewBodyProps, 'versions'>) {
  useViewKeys({ ...(walk && { walk }), ...(shortcuts && { shortcuts }) })
  const text = <p className="max-w-80 text-center text-14">{placeholder}</p>
  return (
    <>
      <ViewStage className="text-ink-3">
        {item.posterUrl ? (
          <ViewMedia ratio={frameRatio(item, null)}>
            <img src={item.posterUrl} alt="" className="size-full object-cover opacity-40" />
            <div className="absolute inset-0 grid place-items-center p-4 text-white">{text}</div>
          </ViewMedia>
        ) : (
          text
        )}
      </ViewStage>
      {Boolean(yes ?? more) && (
        <ViewSide>
          {yes}
          {more}
        </ViewSide>
      )}
    </>
  )
}
