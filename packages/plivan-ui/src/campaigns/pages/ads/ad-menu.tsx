import { Button } from '../../../kit/buttons/button.tsx'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../../kit/layers/menu.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import type { AdView } from '../../state/campaigns-data.ts'
import { ARRANGE_COPY } from '../arrange-copy.ts'

const COPY = ARRANGE_COPY.ads

/** Each action opens a dialog for one ad. */
export interface AdActions {
  onPlacements: (ad: AdView) => void
  onCopy: (ad: AdView) => void
  onDelete: (ad: AdView) => void
}

export const AdMenu = ({ ad, actions }: { ad: AdView; actions: AdActions }) => (
  <DropdownMenu>
    <DropdownMenuTrigger asChild>
      <Button variant="ghost" size="icon-sm" aria-label={COPY.more(ad.name)} className="-mr-2">
        <Icon name="more-vertical" />
      </Button>
    </DropdownMenuTrigger>
    <DropdownMenuContent align="end">
      <DropdownMenuItem onSelect={() => actions.onPlacements(ad)}>
        <Icon name="eye" />
        {ARRANGE_COPY.placements.show}
      </DropdownMenuItem>
      <DropdownMenuItem onSelect={() => actions.onCopy(ad)}>
        <Icon name="copy" />
        {COPY.copy}
      </DropdownMenuItem>
      <DropdownMenuItem variant="destructive" onSelect={() => actions.onDelete(ad)}>
        <Icon name="trash" />
        {COPY.remove}
      </DropdownMenuItem>
    </DropdownMenuContent>
  </DropdownMenu>
)
