export const PROJECTS_COPY = {
  chip: { label: 'Project', none: 'No project', newProject: 'New project' },
  modal: {
    title: 'New project',
    about: 'Keep the chats that belong together in one place. Only you see it.',
    nameLabel: 'Project name',
    namePlaceholder: 'Autumn sale',
    close: 'Close',
    create: 'Create project',
    creating: 'Creating…',
    createFailed: (reason: string) => `The project was not created. ${reason}`,
  },
}
