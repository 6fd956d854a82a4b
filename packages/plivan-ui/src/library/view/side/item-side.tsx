import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { ViewSide } from '../../../kit/layout/view-frame.tsx'
import { EditorBanner } from '../../editing/editor-banner.tsx'
import { LayerList } from '../../editing/layer-list.tsx'
import { libraryTextOffer } from '../../editing/text-offer.ts'
import { LibraryVideoPrompt } from '../prompt/video-prompt.tsx'
import { useItemTag } from '../use-item-tag.ts'
import { OlderVersionSide } from '../versions/older-version-side.tsx'
import { VersionsSection } from '../versions/versions-section.tsx'
import { VIEW_COPY } from '../view-copy.ts'
import type { ViewBodyProps } from '../view-props.ts'
import { FactList } from './fact-list.tsx'
import type { ItemFact, PixelSize } from './item-facts.ts'
import { ItemStateTag } from './item-state-tag.tsx'
import { TextVersionsSection } from './text-versions-section.tsx'
import { ViewActions } from './view-actions.tsx'

interface ItemSideProps extends Omit<ViewBodyProps, 'walk'> {
  size: PixelSize | null
  facts: readonly ItemFact[]
  versionMakerOf: (createdBy: string | null) => string | null
  /** The original of a text version, or null if it cannot be read. */
  original?: LibraryItem | null
}

/** The panel next to an item, with its facts and actions. */
export function ItemSide({
  item,
  inLibrary,
  items,
  versions,
  size,
  facts,
  versionMakerOf,
  original = null,
  tag: givenTag,
  editor,
  music,
  yes,
  more,
  onOpen,
  onChanged,
  onClose,
}: ItemSideProps) {
  const ownTag = useItemTag(item)
  const tag = givenTag === undefined ? ownTag : givenTag
  const isDeciding = tag === 'review' && Boolean(yes)
  const { watching, shown, inUse } = versions
  // A text version was asked for with its original, not when the text was saved.
  const { variantId, createdAt } = original ?? item
  const list = <VersionsSection versions={versions} makerOf={versionMakerOf} />
  if (watching && shown && inUse) {
    return (
      <OlderVersionSide versions={versions} shown={shown} inUse={inUse}>
        {list}
        <FactList facts={facts} />
      </OlderVersionSide>
    )
  }
  return (
    <ViewSide>
      {yes}
      {(inLibrary || tag) && (
        <p className="flex items-center gap-2 text-13 text-ink-3">
          <ItemStateTag item={item} tag={tag} />
          {item.textVersion && size && VIEW_COPY.size(size.width, size.height)}
        </p>
      )}
      {editor === undefined
        ? inLibrary && (
            <EditorBanner item={item} madeFrom={original?.name ?? null} quiet={isDeciding} />
          )
        : editor}
      {inLibrary ? (
        <ViewActions
          item={item}
          items={items}
          music={music}
          deciding={isDeciding}
          onChanged={onChanged}
          onClose={onClose}
        />
      ) : (
        music
      )}
      {list}
      <LayerList
        media={item.media}
        textVersion={item.textVersion}
        original={original?.media}
        editable={inLibrary && original !== null && libraryTextOffer(item) === 'edit'}
      />
      {item.media === 'video' && (
        <LibraryVideoPrompt key={item.id} item={{ ...item, variantId, createdAt }} />
      )}
      <FactList facts={facts} />
      <TextVersionsSection item={item} items={items} onOpen={onOpen} />
      {more}
    </ViewSide>
  )
}
