/**
 * Says in one plain sentence what stops this computer from showing a window. Every version of the
 * program would fail in the same way.
 */
export class ComputerError extends Error {}
