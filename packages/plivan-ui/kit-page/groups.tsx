import type { ComponentType } from 'react'
import { BadgesGroup } from './groups/badges.tsx'
import { ButtonsGroup } from './groups/buttons.tsx'
import { ChartsGroup } from './groups/charts.tsx'
import { ChoicesGroup } from './groups/choices.tsx'
import { FieldsGroup } from './groups/fields.tsx'
import { FilesGroup } from './groups/files.tsx'
import { FiltersGroup } from './groups/filters.tsx'
import { IconsGroup } from './groups/icons.tsx'
import { ListsGroup } from './groups/lists.tsx'
import { LookGroup } from './groups/look.tsx'
import { MediaGroup } from './groups/media.tsx'
import { PlayersGroup } from './groups/players.tsx'
import { ProgressGroup } from './groups/progress.tsx'
import { TablesGroup } from './groups/tables.tsx'
import { TextLooksGroup } from './groups/text-looks.tsx'
import { TextGroup } from './groups/text.tsx'
import { TilesGroup } from './groups/tiles.tsx'
import { WorkGroup } from './groups/work.tsx'

/** The page's sections, in order. */
export const GROUPS: Record<string, ComponentType> = {
  'Type and colour': LookGroup,
  Buttons: ButtonsGroup,
  'Badges and marks': BadgesGroup,
  Fields: FieldsGroup,
  Choices: ChoicesGroup,
  'Cards and rows': ListsGroup,
  'Filters and notices': FiltersGroup,
  'Figures and tables': TablesGroup,
  'Files and facts': FilesGroup,
  Progress: ProgressGroup,
  Charts: ChartsGroup,
  Media: MediaGroup,
  'Media tiles': TilesGroup,
  Players: PlayersGroup,
  'Text looks': TextLooksGroup,
  'Work in steps': WorkGroup,
  'Text and tables': TextGroup,
  Icons: IconsGroup,
}
