import { Button } from '../../../kit/buttons/button.tsx'
import { OutLink } from '../../../kit/buttons/out-link.tsx'
import { toast } from '../../../kit/layers/toast.tsx'
import { Icon, type IconName } from '../../../kit/look/icon.tsx'
import { Td } from '../../../kit/tables/table.tsx'
import { useCopy } from '../../../kit/watch/use-copy.ts'
import { showFailure } from '../../../work/answers/show-result.ts'
import { hrefOf } from '../../rows/safe-link.ts'
import type { AdView } from '../../state/campaigns-data.ts'
import { ARRANGE_COPY } from '../arrange-copy.ts'

const COPY = ARRANGE_COPY.published

interface LinkCellProps {
  /** Undefined until the account lists the ad. */
  ad: AdView | undefined
  onPlacements: (ad: AdView) => void
}

/** The buttons that open a new ad, copy its link and show its placements. */
export function LinkCell({ ad, onPlacements }: LinkCellProps) {
  const preview = hrefOf(ad?.previewLink)
  const link = preview ?? hrefOf(ad?.permalink)
  const { copied, copy } = useCopy()

  async function copyLink(address: string) {
    if (await copy(address)) toast.success(preview ? COPY.linkCopied : COPY.postCopied)
    else showFailure(COPY.copyFailed, 'ad_link_copy')
  }

  return (
    <Td className="w-86">
      <span className="-mr-3 flex items-center justify-end gap-1">
        {link ? (
          <OutLink href={link} size="sm" variant="ghost" title={COPY.openTitle}>
            <Icon name="external" />
            <Word>{COPY.open}</Word>
          </OutLink>
        ) : (
          <Quiet icon="external" word={COPY.open} title={COPY.noLink} />
        )}
        <Quiet
          icon={copied ? 'check' : 'copy'}
          word={copied ? COPY.copied : COPY.copyLink}
          title={link ? COPY.copyLink : COPY.noLink}
          {...(link && { onPress: () => void copyLink(link) })}
        />
        <Quiet
          icon="eye"
          word={ARRANGE_COPY.placements.show}
          title={ad ? ARRANGE_COPY.placements.show : COPY.noPlacements}
          {...(ad && { onPress: () => onPlacements(ad) })}
        />
      </span>
    </Td>
  )
}

interface QuietProps {
  icon: IconName
  word: string
  title: string
  /** If undefined, the button is disabled and the title says why. */
  onPress?: () => void
}

const Quiet = ({ icon, word, title, onPress }: QuietProps) => (
  <Button
    size="sm"
    variant="ghost"
    title={title}
    disabled={!onPress}
    onClick={onPress}
    className="disabled:pointer-events-auto"
  >
    <Icon name={icon} />
    <Word>{word}</Word>
  </Button>
)

/** Hidden in a small window, which shows only the icons. */
const Word = ({ children }: { children: string }) => (
  <span className="@max-[1060px]/page:sr-only">{children}</span>
)
