import { useLocation } from 'react-router'
import { PageHead } from '../../frame/page-head.tsx'
import { pageAt, pageOnFace } from '../../frame/pages.ts'
import { usePlatform } from '../../frame/use-face.ts'
import { EmptyState } from '../../kit/layout/empty-state.tsx'
import { PageInner } from '../../kit/layout/page-frame.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { LATER_COPY, LATER_PAGES } from './later-copy.ts'

/** Says what the page of the address is for and that it is still to come. */
export function LaterPage() {
  const platform = usePlatform()
  const page = pageAt(useLocation().pathname)
  if (!page) return null
  const { id, title, icon } = pageOnFace(page, platform)
  return (
    <PageInner width="wide" className="flex min-h-full flex-col pb-top">
      <PageHead title={title} />
      <EmptyState
        className="flex-1 justify-center"
        icon={<Icon name={icon} />}
        title={LATER_COPY.notReady}
        description={LATER_PAGES[id]}
      />
    </PageInner>
  )
}
