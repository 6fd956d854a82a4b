import type { LibraryVersion } from '@plivan/contract/records/library.ts'
import type { ReactNode } from 'react'
import { Button } from '../../../kit/buttons/button.tsx'
import { LoadingButton } from '../../../kit/buttons/loading-button.tsx'
import { ViewSide } from '../../../kit/layout/view-frame.tsx'
import { Badge } from '../../../kit/look/badge.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { VIEW_COPY } from '../view-copy.ts'
import type { ItemVersions } from './use-item-versions.ts'

const COPY = VIEW_COPY.versions

interface OlderVersionSideProps {
  versions: ItemVersions
  shown: LibraryVersion
  inUse: LibraryVersion
  /** The list of versions, and the facts about the one on screen. */
  children: ReactNode
}

/**
 * Replaces the side panel while an older version is shown, so that no action there applies to the
 * wrong version.
 */
export const OlderVersionSide = ({ versions, shown, inUse, children }: OlderVersionSideProps) => (
  <ViewSide className="animate-fade-in">
    <div className="flex flex-col items-start gap-3">
      <Badge>
        <Icon name="eye" />
        {COPY.watching(shown.version)}
      </Badge>
      <p className="text-13 text-ink-2">{COPY.watchingText(inUse.version)}</p>
      <div className="flex w-full flex-col gap-2">
        <Button
          variant="primary"
          disabled={versions.using !== null}
          onClick={() => versions.use(shown.version)}
        >
          <LoadingButton isLoading={versions.using === shown.version} loadingText={COPY.using}>
            {COPY.putInUse(shown.version)}
          </LoadingButton>
        </Button>
        <Button onClick={() => versions.watch(inUse.version)}>{COPY.backTo(inUse.version)}</Button>
      </div>
    </div>
    {children}
  </ViewSide>
)
