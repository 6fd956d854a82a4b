import type { Brand } from '@plivan/contract/records/brand.ts'
import { Icon } from '../../kit/look/icon.tsx'
import { cn } from '../../lib/cn.ts'
import { BRANDS_COPY } from '../brands-copy.ts'
import { brandHost } from '../entry/brand-link.ts'

interface BrandLinkAnchorProps {
  brand: Pick<Brand, 'link'>
  className?: string
}

/** Opens the brand's website in the browser. */
export const BrandLinkAnchor = ({ brand: { link }, className }: BrandLinkAnchorProps) => (
  <a
    href={link}
    target="_blank"
    rel="noreferrer"
    title={link}
    aria-label={`${BRANDS_COPY.openWebsite}: ${link}`}
    className={cn(
      'flex w-fit max-w-full min-w-0 items-center gap-1.5 rounded-4 text-13 text-ink-3 transition-colors duration-micro hover:text-ink-1',
      className,
    )}
  >
    <span className="truncate">{brandHost(link)}</span>
    <Icon name="external" size={12} />
  </a>
)
