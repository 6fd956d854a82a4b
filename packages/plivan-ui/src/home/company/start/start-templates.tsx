import { Link, useNavigate } from 'react-router'
import { lockHolds } from '../../../account/entry/plan-lock.ts'
import { ROUTES } from '../../../core/routes.ts'
import { generateFace } from '../../../frame/face.ts'
import { ExampleClip } from '../../../frame/first-pages/clips/example-clip.tsx'
import { usePlatform } from '../../../frame/use-face.ts'
import { buttonVariants } from '../../../kit/buttons/button.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { templateById } from '../../entry/templates.ts'
import { START_COPY as COPY } from '../company-copy.ts'
import { HomeSectionHead } from '../home-parts.tsx'

/** The templates that suit most shops, with the names that this section uses. */
const TEMPLATES = [
  { id: 'h-touch', name: 'Made by hand' },
  { id: 'k-gift', name: 'Gift reveal' },
  { id: 'c-pour', name: 'Morning ritual' },
  { id: 'b-drop', name: 'One slow shot' },
  { id: 'f-walk', name: 'Out and about' },
  { id: 'j-box', name: 'Box and light' },
  { id: 'b-review', name: 'Three facts' },
]

/** Successful ads that the operator can recreate with the shop's own product. */
export function StartTemplates() {
  const platform = usePlatform()
  const navigate = useNavigate()
  const shown = TEMPLATES.flatMap(({ id, name }) => {
    const template = templateById(id)
    return template ? [{ ...template, name }] : []
  })
  return (
    <section>
      <HomeSectionHead title={COPY.templates}>
        {!generateFace(platform) && (
          <Link
            // Leads to a new chat, because the chats page shows no examples before the first chat.
            to={ROUTES.tasksNew}
            className="ml-auto flex items-center gap-1 rounded-4 text-13 text-ink-2 hover:text-ink-1"
          >
            {COPY.seeAll}
            <Icon name="chevron-right" size={14} />
          </Link>
        )}
      </HomeSectionHead>
      <div className="grid grid-cols-7 gap-3 @max-[1052px]:grid-cols-5 @max-[1052px]:*:nth-[n+6]:hidden @max-[812px]:grid-cols-3">
        {shown.map(({ id, name, clip, poster }) => (
          <button
            key={id}
            type="button"
            onClick={() => {
              if (lockHolds('ad', 'home_start')) return
              void navigate(`${ROUTES.tasks}?recreate=${encodeURIComponent(id)}`)
            }}
            className="group/template relative aspect-9/16 overflow-hidden rounded-md text-left text-white"
          >
            <ExampleClip src={clip} poster={poster} className="absolute inset-0 size-full" />
            <span className="absolute inset-x-0 bottom-0 flex flex-col gap-1 bg-linear-to-t from-black/70 to-transparent px-3 pt-10 pb-3">
              <span className="truncate text-14 font-medium">{name}</span>
              <span className="text-12 text-white/80 group-hover/template:hidden group-focus-visible/template:hidden">
                {COPY.recreate}
              </span>
              <span
                className={buttonVariants(
                  'contrast',
                  'sm',
                  true,
                  'hidden bg-white! text-[#15161b]! group-hover/template:flex group-focus-visible/template:flex',
                )}
              >
                <Icon name="refresh" />
                {COPY.recreate}
              </span>
            </span>
          </button>
        ))}
      </div>
    </section>
  )
}
