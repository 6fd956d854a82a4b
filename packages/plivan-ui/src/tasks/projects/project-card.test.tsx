import { MemoryRouter } from 'react-router'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { ProjectCard } from './project-card.tsx'

const project = {
  id: 'p1',
  name: 'Long evenings',
  visibility: 'private' as const,
  createdByUserId: null,
  createdAt: '',
  updatedAt: '',
}

const cardOf = (covers: string[]) => (
  <MemoryRouter>
    <ProjectCard
      project={project}
      covers={covers}
      need={false}
      onRename={() => {}}
      onDelete={() => {}}
    />
  </MemoryRouter>
)

test('a project card shows each picture once, the newest first', async () => {
  const { container, rerender } = await render(cardOf(['lamp.png', 'night.png', 'lamp.png']))
  const shown = () =>
    Array.from(container.querySelectorAll('img'), (img) => img.getAttribute('src'))
  expect(shown()).toEqual(['lamp.png', 'night.png'])
  await rerender(cardOf(['new.png', 'lamp.png', 'night.png']))
  expect(shown()).toEqual(['new.png', 'lamp.png', 'night.png'])
})
