import { Button } from '../src/kit/buttons/button.tsx'
import {
  DropdownMenu,
  DropdownMenuCheckboxItem,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuLabel,
  DropdownMenuRadioGroup,
  DropdownMenuRadioItem,
  DropdownMenuSeparator,
  DropdownMenuShortcut,
  DropdownMenuSub,
  DropdownMenuSubContent,
  DropdownMenuSubTrigger,
  DropdownMenuSwitchItem,
  DropdownMenuTrigger,
} from '../src/kit/layers/menu.tsx'
import { Icon } from '../src/kit/look/icon.tsx'

/** A menu that is shown in a frame stays open even without the focus. */
type MenuProps = { defaultOpen?: true }

export const ItemMenu = ({ defaultOpen }: MenuProps) => (
  <DropdownMenu open={defaultOpen}>
    <DropdownMenuTrigger asChild>
      <Button>More</Button>
    </DropdownMenuTrigger>
    <DropdownMenuContent>
      <DropdownMenuItem>
        <Icon name="edit" /> Rename <DropdownMenuShortcut>R</DropdownMenuShortcut>
      </DropdownMenuItem>
      <DropdownMenuItem>
        <Icon name="scissors" /> Open in editor
      </DropdownMenuItem>
      <DropdownMenuItem disabled>
        <Icon name="refresh" /> Recreate
      </DropdownMenuItem>
      <DropdownMenuSwitchItem checked>
        <Icon name="volume" /> Music
      </DropdownMenuSwitchItem>
      <DropdownMenuSub>
        <DropdownMenuSubTrigger>
          <Icon name="folder" /> Move to
        </DropdownMenuSubTrigger>
        <DropdownMenuSubContent>
          <DropdownMenuItem>Autumn sale</DropdownMenuItem>
          <DropdownMenuItem>Gift guide</DropdownMenuItem>
        </DropdownMenuSubContent>
      </DropdownMenuSub>
      <DropdownMenuSeparator />
      <DropdownMenuItem variant="destructive">
        <Icon name="trash" /> Delete
      </DropdownMenuItem>
    </DropdownMenuContent>
  </DropdownMenu>
)

export const FilterMenu = ({ defaultOpen }: MenuProps) => (
  <DropdownMenu open={defaultOpen}>
    <DropdownMenuTrigger asChild>
      <Button>Created</Button>
    </DropdownMenuTrigger>
    <DropdownMenuContent>
      <DropdownMenuLabel>Created</DropdownMenuLabel>
      <DropdownMenuRadioGroup value="today">
        <DropdownMenuRadioItem value="any">
          Any time <DropdownMenuShortcut>248</DropdownMenuShortcut>
        </DropdownMenuRadioItem>
        <DropdownMenuRadioItem value="today">
          Today <DropdownMenuShortcut>6</DropdownMenuShortcut>
        </DropdownMenuRadioItem>
      </DropdownMenuRadioGroup>
      <DropdownMenuSeparator />
      <DropdownMenuCheckboxItem checked>Videos</DropdownMenuCheckboxItem>
      <DropdownMenuCheckboxItem checked indicator="box">
        Approved
      </DropdownMenuCheckboxItem>
      <DropdownMenuCheckboxItem checked={false} indicator="box">
        Waiting
      </DropdownMenuCheckboxItem>
    </DropdownMenuContent>
  </DropdownMenu>
)
