/** The texts about a change that waits for an approval, for the member who asked for it. */
export const APPROVALS_COPY = {
  holdTitle: 'Waits for an approval',
  /** For members who may not approve the change. */
  askTitle: 'Nothing was changed',
  partlyTitle: 'Only a part was changed',
  ask: 'Nobody is notified, so ask one of them yourself.',
  approveAndRun: 'Approve and publish',
  approveAndGoOn: 'Approve and go on',
  approving: 'Approving',
  approveFailed: 'It could not be approved. Try again.',
  /** Says where to find the notice. */
  held: (what: string) => `${what} needs an approval first. See Campaigns.`,
  undoOf: (change: string) => `Undo of “${change}”`,
  drop: (what: string) => `Drop it: ${what}`,
  needs: (what: string, who: string) =>
    `${what} needs an approval from ${who} before it goes to Meta.`,
  what: {
    publish: 'Publishing this ad',
    campaign: 'Creating this campaign',
    flow: 'Turning this flow on',
    budget: 'This budget change',
  },
  anyone: 'an approver',
  oneOf: (roles: string) => `one of the organisation's ${roles}`,
  policyUnread: 'The approval policy could not be read.',
}
