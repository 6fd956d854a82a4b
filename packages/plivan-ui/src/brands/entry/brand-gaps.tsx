import { type BrandProfileGap, brandProfileGaps } from '@plivan/contract/records/brand.ts'
import type { Ticket } from '@plivan/contract/records/ticket.ts'
import { useEffect } from 'react'
import { brandProfile } from '../../core/reads/brand-profile.ts'
import { refetchQuery } from '../../core/reads/query-client.ts'
import { useReadOnReturn } from '../../core/reads/use-read-on-return.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { usePlatform } from '../../frame/use-face.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { BRAND_NOTE_COPY as COPY, gapList } from '../../kit/copy/brand-note-copy.ts'
import { Banner } from '../../kit/layout/banner.tsx'
import { Icon } from '../../kit/look/icon.tsx'

const NO_GAPS: BrandProfileGap[] = []

/** The gaps in the account's brand profile. Empty once the operator has dismissed the note. */
export function useBrandGaps(load = false) {
  const isCompany = usePlatform() !== 'ads'
  const { brand, brandLoaded, brandNoteDismissed, loadBrand } = usePlivan()
  useEffect(() => {
    if (load && isCompany && !brandLoaded) void loadBrand()
  }, [load, isCompany, brandLoaded, loadBrand])
  return brand && isCompany && !brandNoteDismissed ? brandProfileGaps(brand) : NO_GAPS
}

/** False for chats about numbers and ad changes, which write no new texts. */
export const makesCopy = ({ kind }: Pick<Ticket, 'kind'>) =>
  kind !== 'meta_insights' && kind !== 'ad_change'

/** Warns in a chat's header that its ads will be generic. */
export function BrandGapsLine({ ticket }: { ticket: Pick<Ticket, 'kind'> }) {
  const gaps = useBrandGaps()
  if (gaps.length === 0 || !makesCopy(ticket)) return null
  return (
    <p className="flex shrink-0 items-center gap-2 px-5 py-2 text-12 text-amber-text shadow-hairline-b">
      <Icon name="alert" size={14} />
      <span>
        {COPY.short(gapList(gaps))}
        <ProfileLink />
      </span>
    </p>
  )
}

/** Shows the same warning above the box that starts a chat, where it can be dismissed for good. */
export function BrandGapsNote() {
  const gaps = useBrandGaps(true)
  if (gaps.length === 0) return null
  return (
    <Banner
      tone="amber"
      icon="alert"
      title=""
      action={
        <Button
          type="button"
          size="sm"
          variant="ghost"
          onClick={() => usePlivan.getState().dismissBrandNote()}
        >
          {COPY.dismiss}
        </Button>
      }
    >
      {COPY.body(gapList(gaps))}
      <ProfileLink />
    </Banner>
  )
}

const readProfile = () => refetchQuery(brandProfile)

function ProfileLink() {
  // The operator may have filled in the profile before coming back.
  useReadOnReturn(readProfile)
  const manageUrl = usePlivan(({ brand }) => brand?.manageUrl)
  if (!manageUrl) return COPY.link
  return (
    <a href={manageUrl} target="_blank" rel="noreferrer" className="rounded-4 underline">
      {COPY.link}
    </a>
  )
}
