import { LIBRARY_RENAME_MAX } from '@plivan/contract/records/library-name.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'

/** The first free name of this kind: "Mug, with text", "Mug, with text 2". */
export function textVersionName(
  original: string,
  taken: readonly string[],
  max = LIBRARY_RENAME_MAX,
) {
  for (let number = 1; ; number += 1) {
    const suffix = TEXT_EDITOR_COPY.save.suffix + (number > 1 ? ` ${number}` : '')
    const letters = Array.from(original.trim())
    const name =
      letters
        .slice(0, max - suffix.length)
        .join('')
        .trimEnd() + suffix
    if (!taken.includes(name)) return name
  }
}
