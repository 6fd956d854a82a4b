import { anyPhrase, everyPhrase, type Sentence, type Taken } from './sentence.ts'

/** The phrases behind which each idea stands: "spend, spent, money went into". */
export type IdeaTable<Idea extends string> = Readonly<Record<Idea, string>>

interface FoundIdea<Idea> extends Taken {
  idea: Idea
}

/** Makes the reader of a table. It takes all its phrases, in the order in which they were said. */
export function readerOf<Idea extends string>(table: IdeaTable<Idea>) {
  const ideas = Object.keys(table) as Idea[]
  const ideaOf = new Map(
    ideas.flatMap((idea) => table[idea].split(', ').map((phrase) => [phrase, idea] as const)),
  )
  const phrases = [...ideaOf.keys()]
  const pattern = anyPhrase(phrases)
  return {
    /** Single words, for whoever reads over slips of the finger. */
    words: new Set(phrases.flatMap((phrase) => phrase.split(' '))),
    /** Finds what stands for any of these ideas. */
    finds: (...some: Idea[]) => everyPhrase(some.flatMap((idea) => table[idea].split(', '))),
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
