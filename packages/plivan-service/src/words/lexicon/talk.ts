/*
 * The words around the things that an operator asks for, in three parts: what is only mentioned,
 * what should happen, and small connecting words. Each line lists the words for one meaning.
 */

/** A sentence that begins with one of these words is about people. */
const PEOPLE =
  "how are you, we have, i have, we've got, i've got, you are, you're, you did, you were, you have been, you've been, i, i'll, we'll, they'll, he'll, she'll, we, we're, we've, i'm, i've, he, she, people, customers, everybody, everyone, nobody, somebody, guests, a customer, a friend, a neighbour, a client, a guest, a journalist, the kids, the children, the neighbours, the customers, both said, both say, both think, all said, all say, all think"
/** Words for people after "my" or "our" */
const OUR_PEOPLE =
  'family, whole family, followers, clients, neighbour, neighbours, girlfriend, boyfriend, colleague, colleagues, wife, husband, daughter, son, mum, mom, dad, sister, brother, boss, customers, kids, partner, friend, friends, gran, grandmother, grandfather, business partner, grandma, nan, mother, father, team, guests, niece, nephew, cousin, uncle, aunt, parents, children, boys, girls, granddaughter, grandson, grandpa, accountant, landlord, supplier, suppliers, bank, tax adviser, staff, employees, employee, assistant, intern, flatmate, competitors, competitor, regulars'
const ours = (people: string) =>
  people
    .split(', ')
    .flatMap((person) => [`my ${person}`, `our ${person}`])
    .join(', ')

export const TALK = {
  /* Words that only mention something */

  /** A sentence about these people asks for nothing, unless it says what they want. */
  who: `${PEOPLE}, ${ours(OUR_PEOPLE)}`,
  /** A sentence with one of these is about the operator's day, the weather or the business. */
  life: "in here, round here, over here, outside, at home, in the shop, in our shop, in my shop, weather, sun, freezing, money, fair, market, christmas market, rain, raining, rains, rained, pouring, snowing, storm, stormy, windy, holiday, holidays, vacation, school, kindergarten, dog, dogs, cat, cats, traffic, rent, taxes, business, trade, competition, competitors, radio, radio's, birthday party, anniversary, street, tired, exhausted, sick, ill, in bed, busy, summer, winter, autumn, spring, day",
  /** These put a sentence in the past. Regular forms such as "worked" need no entry. */
  past: 'paid, you did, did great, did well, did so well, did really well, went well, did badly, went badly, was, were, did, had, went, sold, bought, made, got, took, been, saw, came, ran, gave, broke, wrote, told, said, thought, found, began, grew, lost, won, spent, met, heard, rose, fell, sent, brought, built, kept, slept, taught',
  /** An offer from one of these times is over. */
  earlier:
    'last week, last month, last year, last time, last summer, last winter, last spring, last autumn, this morning, earlier, previous, previously, ago, yesterday, back then, in the past',
  /** Words that express an opinion */
  view: 'like it, likes it, love it, loves it, find it, finds it, found it, think, thinks, thought, find, finds, found, say, says, said, tell, tells, told, like, likes, liked, love, loves, loved, hate, hates, hated, believe, believes, laughed, complain, complains, complained',
  /**
   * "We want to reach young people" and "the last one got 200 likes" ask for nothing that a picture
   * could show.
   */
  success:
    'did great, did well, did so well, did really well, went well, did badly, went badly, hundred likes, many likes, likes, views, clicks, reach, attract, win, grow, sell, sells, sell best, sells best, sell better, sells better, work better, works better, bestseller, best selling, popular, impress, customers, clients, followers, visitors, guests, buyers, bookings, more orders, more sales, my customers, our customers, my followers, our followers, my clients, our clients',
  /** What the operator is unsure about is not ordered: "I don't know how long videos should be" */
  unsure:
    "don't know, do not know, dunno, no idea, i have no idea, we have no idea, have no idea, not sure, i'm not sure, no clue, have no clue",
  /** These introduce chatter that lasts until the next comma. */
  chat: "we turn, the shop turns, my shop turns, our shop turns, can you believe, can you imagine, who has time, who knows, guess what, you saved my, you made my, what a, such a, greetings from, excuse my, excuse the, whatever, hope, hoping, can't wait, nothing special, nothing fancy, nothing too fancy, nothing too crazy, nothing too complicated, nothing too special, my name is, my name's, wondering, talk, talk about, we'll talk about, think about, discuss, thinking, thinking of, thinking about, how about, what about, how do i get, how do i",
  /** These introduce a reason, which asks for nothing. */
  because:
    'because, cause, cos, coz, cuz, so that, since, in case, as we, as i, so i can, so we can, so people, so they, so it, so i, so we, then i can, then we can, that way',
  /** These introduce the place where a result will be shown. */
  shownAt:
    'going on, goes on, will go on, going in, goes in, will go in, going into, going up on, going out with, going up in',
  /** These introduce something that should stay as it is. */
  love: "thumbs up for, thumbs up to, yes to, yes for, i only like, we only like, i love how, i like how, love how, i love, i like, we love, we like, love, loved, i loved, lovely, i'm happy with, happy with",
  /** A name may follow: "Thanks, Tom" */
  thanks:
    'thanks, thank you, many thanks, thanks a lot, thanks in advance, thank you so much, cheers, thx, ta, best',
  /** The sender's name follows: "Best wishes, Anna" */
  bye: 'kind regards, best regards, best wishes, warm regards, regards, all the best, yours sincerely, many greetings',

  /* Words that say what should happen */

  make: 'make, create, do, produce, design, film, generate, build, give me, get me, show, show me, prepare, put together, draft, need, want, order, have, try, go with, let',
  change: 'touch, change, turn, replace, swap, switch, exchange',
  want: "i wanted, we wanted, we book, i book, put me down for, promised, i promised, asks for, asked for, ask for, keep asking for, keeps asking for, prefers, preferred, wanna, wanna have, i'm after, we're after, want, wants, need, needs, would like, would love, i'd like, i'd love, id like, id love, id also like, id prefer, i'd, we'd, i'd also like, we'd like, we'd love, i'd rather, looking for, am looking for, hoping for, was hoping for, i was hoping for, hoping to get, like to have, please, pls, should, must, can you, could you, can we, could we, can i, could i, let's, i would like, i was thinking, prefer, would prefer, rather, would rather have, can u, could u, it's time, it's about time, it's high time, time for, will you, would you, i would rather have, love to have, could we have, can i get, can i have, could i have, could i get",
  /** These introduce how a result should be. */
  must: "make sure it looks, make sure it is, make sure it's, should, should be, must, must be, shall, can be, could be, needs to be, has to be, have to be, to be, should look, should have, lasts, lasting, should last, should take, to last, may be, would be, needs to, has to",
  /** These ask for something else without saying what. */
  anew: 'another, again, different, something else, other, others, new, retry, redo, fresh, better, once more, do over, do it over, do them over, start over, surprise me, not quite right, not right, not good, looks cheap, look cheap',
  /** These introduce the operator's own photos and clips. */
  given:
    "use, using, here is, here's, here are, attached, i have, we have, i've, we've, i've got, found, i found, took, i took, from, out of, sent, sending, as in, like in, haven't got, don't have, this is, that's, these are, upload, uploaded",
  /** These introduce the words to write on a picture. */
  say: 'say, says, saying, read, reads, reading, write, writing, written, mention, mentioning, with the words, with the text, with the line, with the headline, with the caption',
  /** The closing words of a film come before or after these. */
  end: 'end with, ends with, ending with, finish with, end it with, at the end, end, ending, last words',
  /** These refuse what follows them. */
  refuse:
    "postpone, put off, hold off on, not yet, not now, no, no to, not, nothing of, nothing for, none of, none for, without, everything but, all but, anything but, everything except, all except, minus, not that, didn't ask for, did not ask for, didn't order, didn't want, did not want, never asked for, cancel, scrap, kill, axe, bin, throw out, throw away, throw it away, throw it out, do without, we can do without, no longer want, no longer need, don't bother with, changed my mind about, i changed my mind about, we changed our mind about, w/o, except, except for, don't, do not, never, remove, delete, erase, drop, skip, hide, omit, lose, ditch, mute, cut out, leave out, leave off, take out, take away, take off, get rid of, turn off, forget, forget about, no need for, no need to write, no need to show, no need to mention, don't like, do not like, not happy with, i'm not happy with, i am not happy with, unhappy with, don't want, do not want, don't need, do not need, don't use, don't put, don't add, don't show, don't write, don't say, do not add, do not show, do not write, do not use, other than, apart from, rather than, than, shouldn't have, should not have, mustn't have, must not have",
  /** These refuse what comes before them. */
  out: "out, off, away, gone, less, fewer, not needed, is not needed, isn't needed, doesn't need one, does not need one, is not urgent, isn't urgent, are not needed, aren't needed, is no longer needed, no longer needed, not necessary, is not necessary, isn't necessary, is sold out, are sold out, sold out, is out of stock, are out of stock, can go, could go, should go, can be dropped, can be left out, can be removed, can be skipped, can be deleted, can stay out, can wait, can wait for now",
  /** These postpone what comes before them. */
  later:
    'later, later on, next time, another time, some other time, another day, some other day, another week, another month, some day, someday, not yet, not now, next week, next month, next year, in a few weeks, in a few months, in a couple of weeks',
  /** These introduce something that the operator does not like. */
  dislike:
    "don't like, do not like, not happy with, i'm not happy with, i am not happy with, unhappy with, didn't like, don't love, hate, can't stand, cannot stand",
  /** These describe what is missing or wrong in a result. */
  missed:
    "i see, see, hear, notice, too, less, can't, cannot, can't see, cannot see, can't read, cannot read, can't hear, missing, missed, miss, misses, wrong, lacks, lacking, wish, expected, crooked, hard to, unreadable, isn't, aren't, doesn't, only see, only shows",
  instead: 'instead, instead of, in place of',
  into: 'by, to, into, down to, should be the, should have been the, must be the, needs to be the',
  /** These introduce a correction. */
  correct:
    'sorry, no wait, no actually, wait, i mean, i meant, or rather, correction, scratch that, actually, oh wait, no sorry, sorry i meant, sorry i mean, wrong one, the wrong one',
  /** Languages that texts cannot be written in */
  language:
    'in spanish, in german, in french, in italian, in danish, in dutch, in swedish, in norwegian, in portuguese, in polish, in hebrew, in arabic, in japanese, in chinese',
  /** Things that no result has unless they are asked for */
  absent:
    'people, persons, person, hands, humans, models, faces, animals, logo, emojis, emoji, effects, voice, voiceover, voice over, colours, colors, filters, watermark',

  /* Small connecting words */

  is: "this is, why is it, why's it, why does it look, why are they, why do they look, how come it's, one's, is, are, was, were, looks, look, looked, feels, feel, seems, sounds, it's, that's, they're, it is, comes out, came out, turned out, be, being, find it, finds it, found it, think it's, thinks it's",
  isNot:
    "isn't, aren't, wasn't, doesn't look, does not look, doesn't feel, don't look, it's not, is not, are not, doesn't have to be, does not have to be, doesn't need to be, does not need to be, need not be",
  /** "Too dark" asks for light, and so does "less dark". */
  turn: 'too, still too, to, less, not so, not as, not that, way too, much too, far too, a bit too, a little too',
  /** "A bit dark" finds fault when it describes a result. */
  bit: 'a tiny bit, tiny bit, a wee bit, a bit, bit, a little bit, a little, little, a tad, a touch, slightly, somewhat, rather, kinda, kind of, sort of, much, a lot, lots, way, far, even, so, very, really, quite, pretty, still, more, still too',
  enough: 'enough',
  thing: "it, it's, this, that, they, they're, there, there's, these, those",
  and: 'and, &, +, n, but, then, so, while, whereas',
  /** These begin a new part of a sentence. */
  in: 'in, on, at, beside, near, under, behind, over, around, next to, in front of, from, against, among, between, through, like',
  with: 'with, w/, having, has, have, featuring, showing',
  of: '4 the, 4 my, 4 our, of, for, about, showing, featuring, from',
  purpose: 'for, as',
} as const
