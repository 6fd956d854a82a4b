/** The texts shared by all sections of the settings. */
export const SETTINGS_COPY = {
  title: 'Settings',
  sub: 'Your account, your team and what your shop is connected to.',
  subPersonal: 'Your account, your plan and what your shop is connected to.',
  navLabel: 'Sections of the settings',
  tabs: {
    account: 'Account',
    products: 'Products',
    connections: 'Connections',
    team: 'Team',
    billing: 'Billing',
    rules: 'Rules',
  },
}
