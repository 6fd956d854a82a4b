/** What the chat says about the work of its run. */
export const RUN_COPY = {
  /** While the clock counts on. */
  workingFor: (duration: string) => `Working for ${duration}`,
  /** While the run waits. */
  working: (duration: string) => `Worked for ${duration} so far`,
  worked: (duration: string) => `Worked for ${duration}`,
  leave: 'You can close this chat, the work goes on',
  asks: 'needs your answer',
  review: 'waits for your review',
}
