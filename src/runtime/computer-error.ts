/**
 * A problem of this computer that keeps every version of the program from showing a window. The
 * message is a sentence for the operator.
 */
export class ComputerError extends Error {}
