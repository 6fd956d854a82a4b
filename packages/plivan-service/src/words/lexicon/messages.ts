/* Phrases that can make up a whole message, such as "Oh well, never mind it then". */

export const MESSAGES = {
  /** Nothing should be made. */
  stop: "no, nothing, never mind, nevermind, forget, forget about, stop, cancel, delete, leave, leave out, remove, drop, throw out, throw away, scrap, bin, don't need, no longer need, reject, not now, changed mind, don't make, don't do, don't want, don't want more, don't want anymore",
  /** None of the offered ideas. */
  otherIdea:
    "nope, nah, none, neither, not, not 1, not 1s, something else, something different, other idea, other ideas, another idea, more ideas, different idea, different ideas, new idea, new ideas, other take, another take, different take, new take, other concept, another concept, different concept, new concept, don't like, don't like idea, don't like ideas, none ideas, none 1s",
  /** The operator does not mind, or leaves the choice to the planner. */
  undecided:
    "don't know, don't mind, don't care, don't decide, don't choose, don't say, don't think of anything, dunno, idk, haven't decided, not decided, not sure, unsure, undecided, no idea, no clue, no preference, no opinion, doesn't matter, nothing comes to mind, you choose, you decide, you pick, you tell me, up to you, your call, your choice, leave to you, surprise me, whatever, skip, n/a, egal, keine ahnung, weiß ich nicht, weiß nicht",
  /** All of the options. */
  all: 'both, both 2, all, all 2, all 3, all 4, each, every 1, 1 each, 1 every 1, all products, both products, each product, every product',
  /** The operator needs help or time before anything else. */
  lost: "help, help me, need help, don't understand, don't understand question, don't get, hold on, hang on, wait, wait a moment, 1 moment, not yet",
  /** Agreement in words. A plan still waits for its button. */
  yes: "yes, yep, yeah, sure, why not, do, go, go for, go ahead, go on, run, start, make, let's go, let's do, perfect, fine, sounds good, looks good, looks great, approved, approve, love, like, that's",
  thanks: 'thanks, thank you, many thanks, thanks a lot',
  /** Words that only begin a sentence. */
  begin:
    "want, i'd like, would like, give me, show me, try, use, do you have, are there, is there, you, yet",
} as const

/** Filler words, which do not change the meaning of these messages. */
export const BESIDE =
  "and, keep, anymore, it, that, this, them, these, those, the, a, an, my, our, any, some, of, for, i, i'm, im, am, have, everything, order, really, honestly, still, just, so, very, much, please, pls, sorry, oh, hm, hmm, well, ok, okay, great, hi, again, actually, can, could, then"
