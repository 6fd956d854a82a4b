import type { ComponentType } from 'react'
import { Segmented } from '../src/kit/fields/segmented.tsx'
import { Toaster } from '../src/kit/layers/toaster.tsx'
import { TooltipProvider } from '../src/kit/layers/tooltip.tsx'
import { ProductIcon } from '../src/kit/look/marks.tsx'
import { setAppearance, useAppearance } from '../src/lib/theme.ts'

type KitPageProps = { groups: Record<string, ComponentType> }

/** Shows developers which components the kit has, how they look and what they are called. */
export const KitPage = ({ groups }: KitPageProps) => (
  <TooltipProvider>
    <div className="flex h-screen overflow-hidden">
      <nav
        aria-label="Groups"
        className="flex w-56 shrink-0 flex-col gap-0.5 overflow-y-auto px-4 py-7"
      >
        <div className="mb-6 flex items-center gap-3 px-2">
          <ProductIcon size={40} />
          <h1 className="text-18 font-semibold">Interface kit</h1>
        </div>
        {Object.keys(groups).map((name) => (
          <a
            key={name}
            href={`#${anchorOf(name)}`}
            className="rounded-sm px-2.5 py-1.5 text-13 font-medium text-ink-2 hover:bg-glass-2 hover:text-ink-1"
          >
            {name}
          </a>
        ))}
        <AppearanceSwitch />
      </nav>
      {/* Text for screen readers only must scroll with the area, not with the window. */}
      <main className="relative my-2 mr-2 min-w-0 flex-1 overflow-y-auto rounded-14 bg-bg-2 px-7 pb-16 shadow-edge">
        {Object.entries(groups).map(([name, Group]) => (
          <section key={name} id={anchorOf(name)} aria-label={name} className="pt-7">
            <h2 className="mb-4 text-20 font-semibold">{name}</h2>
            <div className="grid grid-cols-12 gap-3">
              <Group />
            </div>
          </section>
        ))}
      </main>
    </div>
    <Toaster />
  </TooltipProvider>
)

const AppearanceSwitch = () => (
  <Segmented
    aria-label="Appearance"
    className="mt-auto ml-2 shrink-0"
    value={useAppearance()}
    onValueChange={(value) => setAppearance(value === 'light' ? 'light' : 'dark')}
    options={[
      { value: 'dark', label: 'Dark' },
      { value: 'light', label: 'Light' },
    ]}
  />
)

const anchorOf = (name: string) => name.toLowerCase().replaceAll(' ', '-')
