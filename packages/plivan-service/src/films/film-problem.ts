/** The reason why a film cannot be drawn, in plain words for the operator. */
export class FilmProblem extends Error {}
