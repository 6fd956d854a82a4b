import { ContextMenu, ContextMenuLine } from '../kit/layers/context-menu.tsx'
import { DropdownMenuSeparator } from '../kit/layers/menu.tsx'
import type { EditorDocument } from './document/editor-document.ts'
import { TEXT_EDITOR_COPY } from './editor-copy.ts'
import type { EditCommands } from './state/edit-commands.ts'
import { type MenuLine, menuLines, targetName } from './state/menu-lines.ts'
import type { OpenMenu } from './state/use-bar-menu.ts'

interface BarMenuProps {
  menu: OpenMenu
  doc: EditorDocument
  sourceDuration: number
  commands: EditCommands
  /** True for a still picture, whose menu only offers "Delete". */
  picture: boolean
  onClose: () => void
}

/** The context menu of a bar, a part or an overlay on the video. */
export function BarMenu({ menu, doc, sourceDuration, commands, picture, onClose }: BarMenuProps) {
  const { at, target, seconds } = menu
  const all = menuLines(doc, target, seconds, sourceDuration)
  const lines = picture ? all.filter(({ id }) => id === 'delete') : all
  const act: Record<MenuLine['id'], () => void> = {
    split: () => commands.split(target, seconds),
    'trim-start': () => commands.trimHere('start', target, seconds),
    'trim-end': () => commands.trimHere('end', target, seconds),
    delete: () => commands.remove(target),
  }
  return (
    <ContextMenu
      at={at}
      title={targetName(doc, target)}
      detail={TEXT_EDITOR_COPY.menu.playhead(seconds)}
      onClose={onClose}
    >
      {lines.map(({ id, icon, keys, why, label }) => (
        <div key={id} role="none">
          {id === 'delete' && lines.length > 1 && <DropdownMenuSeparator />}
          <ContextMenuLine
            icon={icon}
            keys={keys}
            why={why}
            variant={id === 'delete' ? 'destructive' : 'default'}
            onSelect={act[id]}
          >
            {label}
          </ContextMenuLine>
        </div>
      ))}
    </ContextMenu>
  )
}
