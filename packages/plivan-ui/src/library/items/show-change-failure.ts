import { isUnanswered } from '../../core/actions/action-result.ts'
import { showFailure } from '../../work/answers/show-result.ts'

/** `say` tells what stayed as it was, which nobody knows when no answer came. */
export const showChangeFailure = (
  error: unknown,
  source: string,
  say: (reason: string) => string,
) => showFailure(error, source, isUnanswered(error) ? undefined : say)
