/* Words around products and their names. Add a new one at the end of its list. */

export const NAMING = {
  /** "Called Luna", "we call it Luna", "its name is Luna" */
  called: "called, named, name's",
  calls: 'call, calls, name, rename, renamed, named, called, sell, sells',
  name: 'name',
  wrong: "wrong, isn't, not, missing, misspelled, incorrect, right, correct",
  it: 'it, this, that, these, those, they, them, here',
  is: 'is, are, be, was, were',
  itIs: "it's, its, that's, they're, here's, one's, this's",
  /** Filler words between the others: "we have just launched", "it should be" */
  light:
    'also, just, now, finally, still, really, all, actually, simply, only, should, must, would, can, will, one, to, as, read, written, am, have, has, already, mostly',
  own: 'my, our',
  we: "i, we, she, he, i've, we've, i'm, we're",
  sells:
    'got, sell, selling, make, making, build, building, craft, do, doing, offer, serve, grow, roast, brew, print, paint, start, starting, bake, knit, sew, weave, carve, crochet, design, teach, rent, run, launch, launching, launched',
  /** "20% off the lamps", "a sale on all sundaes" */
  sale: 'off, on, free',
  offer: 'sale, off, discount, deal, offer',
  of: 'of, for',
  shows: 'about, show, showing, advertise, promote',
  fresh: 'new, newest, latest',
  /** Words that only praise, except in a name: "the Little Lamb cardigan" */
  praise: 'own, little, small, lovely, brand, used, more, beautiful, favourite, favorite',
  /** Words that end a name, unless they are between its capitals: "Dublin in the Rain" */
  ends: `us, me, myself, ourselves, which, who, what, had, do, does, did, could, may, might, doesn't, or, if, when, since, because, then, than, so, too, more, another, you, u, no, none, nothing, not, nobody, somebody, someone, idk, dunno, whatever, whichever, yes, never, always, there, again, yet, online, please, pls, plz, thanks, thank, thx, maybe, think, guess, lol, haha, hi, hello, hey, dear, sorry, oops, oh, hm, hmm, well, ok, okay,
    today, tomorrow, tonight, yesterday, next, last, first, best, most, limited, up, down, out, by, into, before, after, until, till, per, each, every, some, any, plus, inside, without, said, says,
    cost, costs, come, comes, sold, go, goes, went, get, gets, need, needs, feel, feels, smell, smells, taste, tastes, work, works, fit, fits, lasts, hold, holds, keep, keeps, delivered, arrive, arrived, arriving, dropped, coming, using, left, put, make, makes, making, sell, selling, got, want, wanted, use, like, love, starts, begins, opens, took, won, instead, together, around, completely,
    for, about, from, off, over, under, near, w, ad, ads`,
  joins: '&, +, and, in, on, at, of, the, by, to, de, la, with',
  shop: 'shop, shops, store, stores, business, brand, company, site, website, homepage, page, profile, status, account, studio, salon, bakery, café, cafe, cafés, restaurant, pub, place, gym, spa, club, farm, truck, market, fair, stall',
  people:
    'customers, clients, guests, followers, people, friend, friends, students, members, fans, lovers, family, mum, mom, mother, dad, father, parents, wife, husband, partner, boss, sister, brother, daughter, son, kids, children, women, men, grandmother, grandma, nan, neighbour, neighbor, team, hands',
  /** Things whose names end with these words are not for sale. */
  unsold:
    'top, bottom, middle, front, thing, things, ones, test, part, item, items, product, products, anything, something, whatever, home, entrance, logo, year, years, time, summer, winter, spring, autumn, season, feed, newsletter, menu, question, questions, mistake, few, morning, couple, gift, gifts, present, presents, birthday, flavour, flavours, scent, scents, range, collection, harvest, style, styles, vibe, vibes, trend, trends, template, link, links, beauty, news, drop, appointments, meeting, event, events, ebay, amazon, pinterest, linkedin, media, internet, recipe, recipes, facebook, instagram, etsy, tiktok, listing, header, headers, banner, channel, screen, window, display, wall, group, email, mail, blog, campaign, location, portfolio, app, town, village, sale, sales, offer, offers, deal, deals, discount, price, prices, credits, shipping, delivery, day, days, holiday, holidays, month, week, weekend, idea, ideas, number, address, voice, face, budget, bestseller, surprise, opening, order',
  /** "A poster" is made here, and "my posters" are for sale. */
  printed: 'poster, posters, portrait, portraits, flyer, flyers, graphics',
  /** Containers, which are not for sale on their own, unlike a "jar of honey". */
  unsoldAlone:
    'bottle, bottles, jar, jars, tub, tubs, tin, tins, can, cans, box, boxes, pack, packs, bar, bars, bunch',
} as const
