import { anyPhrase, anyPhraseGlobal, type Sentence, type Taken } from './sentence.ts'

/** The phrases that express each idea, separated by commas: "spend, spent, money went into". */
export type IdeaTable<Idea extends string> = Readonly<Record<Idea, string>>

interface FoundIdea<Idea> extends Taken {
  idea: Idea
}

/** Makes a reader that takes all phrases of a table, and returns them in the sentence's order. */
export function createIdeaReader<Idea extends string>(table: IdeaTable<Idea>) {
  const ideas = Object.keys(table) as Idea[]
  const ideaOf = new Map(
    ideas.flatMap((idea) => table[idea].split(', ').map((phrase) => [phrase, idea] as const)),
  )
  const phrases = [...ideaOf.keys()]
  const pattern = anyPhrase(phrases)
  return {
    /** The single words of all phrases, for correcting typos. */
    words: new Set(phrases.flatMap((phrase) => phrase.split(' '))),
    /** A pattern for all phrases of these ideas. */
    finds: (...some: Idea[]) => anyPhraseGlobal(some.flatMap((idea) => table[idea].split(', '))),
    take: (sentence: Sentence): FoundIdea<Idea>[] =>
      sentence
        .takeAll(pattern)
        .flatMap((taken) => {
          const idea = ideaOf.get(taken.words)
          return idea ? [{ ...taken, idea }] : []
        })
        .toSorted((a, b) => a.from - b.from),
  }
}
