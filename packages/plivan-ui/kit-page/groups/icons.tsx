import { GLYPHS } from '../../src/kit/look/icon-glyphs.ts'
import { Icon, isIconName } from '../../src/kit/look/icon.tsx'
import { Specimen } from '../specimen.tsx'

export const IconsGroup = () => (
  <Specimen title="Glyphs" uses="Icon name, size, filled" span={12}>
    <ul className="grid grid-cols-[repeat(auto-fill,minmax(96px,1fr))] gap-y-5">
      {Object.keys(GLYPHS)
        .filter(isIconName)
        .map((name) => (
          <li key={name} className="flex flex-col items-center gap-2 text-11 text-ink-3">
            {/* The smallest and the largest usual size, to check that every glyph stays legible */}
            <span className="flex items-center gap-2 text-ink-1">
              <Icon name={name} size={14} />
              <Icon name={name} size={24} />
            </span>
            {name}
          </li>
        ))}
    </ul>
  </Specimen>
)
