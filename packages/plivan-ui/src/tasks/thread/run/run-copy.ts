/** The texts about the work of a chat's run. */
export const RUN_COPY = {
  /** Shown while the run is working. */
  workingFor: (duration: string) => `Working for ${duration}`,
  /** Shown while the run waits. */
  working: (duration: string) => `Worked for ${duration} so far`,
  worked: (duration: string) => `Worked for ${duration}`,
  leave: 'You can close this chat, the work goes on',
  asks: 'needs your answer',
  review: 'waits for your review',
}
