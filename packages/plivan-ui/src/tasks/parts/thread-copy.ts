/** The texts of an open chat, apart from the messages themselves. */
export const THREAD_COPY = {
  heading: 'What was said',
  you: 'You',
  agent: 'Zorvel',
  sending: 'Sending…',
  /** For steps of the agent that have no description. */
  thought: 'Thought about it',
  answerSkipped: 'Skipped',
  /** For a question of a form that the operator left to the agent. */
  youPick: 'You pick',
  answered: 'Answered',
  answeredOf: (job: string) => `Answered for ${job}`,
  round: (revision: number) => `Round ${revision + 1}`,
  answers: (count: number) => (count === 1 ? 'Your answer' : `Your ${count} answers`),
  photoProducts: {
    changed: (isPhoto: boolean, number: number | null) =>
      isPhoto ? (number === null ? 'A photo now shows' : `Photo ${number} now shows`) : 'Now about',
    usesIt: '· what comes next uses it',
  },
  approveRun: 'Approve and run',
  untitled: 'Untitled chat',
}
