/* Words that do not change what is asked for. The keys only show where to add a new word. */

export const COURTESY = {
  /** Phrases that may appear anywhere in a message with an order. */
  courtesy: {
    'hello and goodbye':
      "good night, hi, hello, hey, hi there, hello there, hi again, hello again, hey again, dear team, good morning, good afternoon, good evening, good day, morning all, have a nice day, have a great day, have a nice weekend, bye, goodbye, see you, see you soon, i hope you are well, hope you're well, i hope this finds you well, xx, xxx, x",
    thanks:
      'merci, thank you, thanks, thank you so much, many thanks, tks, thanks a lot, thanks in advance, thx, ty, cheers, ta',
    please:
      "please, pls, plz, kindly, would you be so kind, would you be so kind as to, if you could, if you can, if possible, if that's possible, if it's possible, if that is possible, if you don't mind, if that's ok, if that's okay, if it's not too much trouble, if that works, if you want, if you like, yes to, if needed, if it fits, if that helps, do me a favour, could you do me a favour, quick favour",
    'may I ask':
      "i was wondering if, i was wondering if you could, i'm wondering if, i wonder if you could, do you think you could, would it be possible to, would it be possible, is it possible to, is there a way to, is there any chance, any chance of, any chance, are you, would you mind, would you be able to, are you able to, could you possibly, how about, what about, next one, the next one, quick one, quick question, does that cost extra, does it cost extra, does that cost more, does it cost more, will that cost extra",
    'it would be nice':
      "it would be great if, it would be nicer if, would be nicer if, it would be better if, would be better if, it would be nice if, it'd be great if, it would be lovely if, that would be great, that would be nice, that'd be great, would be great, would be nice, would be lovely, would be grand, would be perfect, it'd be ace, it'd be ace to, it'd be grand, it'd be grand to, would be better, might be better, would look better, is better",
    'no hurry':
      'wait until, wait till, in a hurry, in a rush, 1 sec, just a sec, 1 moment, no rush, no hurry, no pressure, no stress, take your time, when you have a moment, when you get a chance, whenever you have time, if you have time, if you have a moment, when you have time, when you get time, when you can, when you get a minute, when you have a minute',
    'by when':
      'my first time, the first time, first time, as soon as possible, asap, before then, by then, until then, right now, right away, just now, for the moment, at the moment, atm, so far, these days, for now, this time, next time, last time, last week, last month, last year, last day, last days, last day of, last days of, every day, for every day, look again, look at it again, look at them again, look at this again, see it again, see them again',
    sorry:
      "sorry to bother you, sorry to bother you again, excuse me, sorry to be a pain, sorry for the trouble, my bad, my mistake, my fault, oh no, never mind, nevermind, scrap that, i hope that's ok, hope that's ok, i hope that's okay, hope that's okay",
    'thinking aloud':
      "the other way round, other way round, the other way around, other way around, vice versa, last wish, last thing, the same way, same way, honestly, of course, by far, bear with me, unfortunately, sadly, luckily, had a think, i had a think, been thinking, i've been thinking, on second thought, on second thoughts, i find it, i find, i found it, i'm not sure, not sure, what do you reckon, what do you think, don't you think, isn't it, aren't they, does that make sense, makes sense, after all, hold on, hang on, ok so, okay so, right so, well so, so yeah, if i'm honest, to be honest, tbh, btw, by the way, i think, i guess, i suppose, you know, you see, fyi, as discussed, as we discussed, as agreed, as always, as usual, while you're at it, while you are at it, while we're at it, can't decide between, can't decide, either way, at all, or something, or so, or whatever, more or less, ps, p.s.",
    'pleased or not':
      "go ahead, carry on, finish, publish, not bad, not bad at all, everything's great, everything's fine, ooh, yay, yikes, eek, aww, hmmm, can't wait, nearly happy, almost happy, i'm happy to go with, i'm happy with, happy about, happy to, i'm happy to, looking good, looking great, looks good, looks great",
    'that will do':
      "will do, would do, is plenty, are plenty, is enough, are enough, will be fine, would be fine, will be enough, would be enough, will be plenty, would be plenty, that's it, that's all",
    'the rest stays':
      'nothing to change, nothing else, nothing more, change nothing else, no changes, no other changes, no more changes, stays the same, stay the same, is the same, are the same, remains the same, stays as it is, stay as they are, as it is, as they are, as is, as before, apart from that, other than that, besides that, apart from this, any more, anymore, any longer',
    'only a little thing':
      'only one thing, just one thing, change something, change one thing, a small change, small change, one small change, little change, one little change, tiny change, quick change, minor change, small tweak, one small tweak, little tweak, one tweak, small thing, one small thing, little thing, one little thing, one tiny thing, a couple of things, a few things, two things, three things, one thing, one more thing, another thing, one last thing',
    'how much':
      'not more, not less, nothing over, nothing longer than, not over, under, less than, no longer than, not longer than, no more than, not more than, at most, at maximum, maximum, max, up to, around, roughly',
    'what a price includes':
      'incl. shipping, incl. delivery, incl. vat, incl. tax, including shipping, incl shipping, shipping included, including delivery, delivery included, including vat, incl vat, plus vat, including tax, incl tax, plus tax, after the discount, after discount',
    'where it is seen':
      'for feed, for the feed, for my feed, for our feed, for the instagram feed, for my instagram feed, for our instagram feed, for instagram, for insta, for facebook, for fb, for social media, for socials, for social, for meta, for ig, for the ads, for ads, for ads manager, for instagram and facebook, for facebook and instagram, on screen, on the screen, on instagram, on facebook, on tiktok, on social media, on my phone, on her phone, on his phone, on their phone, on our phone, on a phone, on the phone, on my laptop, on my computer',
    'what every result has':
      'soft light, soft lighting, natural light, natural lighting, in english, tell a story, tells a story, kick off, kick off with, a better one, a better photo, a better picture, version 1, version 2, version 3',
    'what products are':
      'gift idea, gift ideas, a gift, a present, a great gift, a perfect gift, hand made, home made, best selling',
    'pointing at something':
      'post it, post this, should post, i post, we post, as attached, see photo, see picture, see pic, see image, start over, on it, in it, on them, in them, on that, from it, like it, like that one, like this one, like that, like this',
  },
  /** Single words that may appear in any sentence. */
  filler: {
    'who and whose':
      "i, we, you, u, your, me, us, mine, ours, their, them, they, its, myself, ourselves, yourself, themselves, i'll, we'll, you'll, u're, ill, id, someone, somebody, team, guys, folks, dear, mate, bro, client, lovers",
    'this and that':
      "it, this, that, these, those, there, here, thing, things, stuff, something, anything, one, ones, item, items, kind, type, subject, bunch, number, whole, total, else, what, next, following, similar, different, everything's",
    'small words':
      'of, to, for, with, by, as, at, so, then, though, tho, n, na, yet, up, besides, either, otherwise, together, over, below, underneath, somewhere, anywhere',
    'to be and to have':
      'is, are, be, am, been, do, does, done, doing, did, can, could, will, would, may, might, shall, have, has, having, had, let, got, get, gets, go, going, went',
    'to want':
      'want, wants, wanted, need, needs, needed, like, love, asked, ordered, request, choose, pick, tried, supposed, meant',
    'to make':
      'make, makes, making, made, create, creating, give, tell, put, set, move, place, bring, take, taken, start, continue, proceed, redo, retry, launch, launching, print, update, push, work, job, help, helps',
    'to change': 'changed, fix, reduce, limit, cutdown, lowered, raised, dropped, surprise',
    'to stay': 'stay, stays, remain, keep, keeps, leave, still',
    'to suit': 'fit, fits, suit, suits, match, matches, deserve, deserves, shine',
    'to seem': 'see, seem, looking, covering, feeling, thinks, noticed, said, called, hate',
    'to sell':
      'sell, sells, selling, promote, promoting, advertise, advertising, feature, present, shows, follow, follows, comes, coming, due',
    'nice to look at':
      'new, nice, nicer, beautiful, pretty, lovely, simple, elegant, modern, clean, professional, stunning, attractive, gorgeous, cute, fancy, classy, stylish, fresh, proper, decent, polished, crisp, tidy, neat, catchy, eye catching, engaging, special, little, tiny, lil, wee, own, free, hd, quality',
    'good or bad':
      'good, great, cool, perfect, wonderful, amazing, fantastic, awesome, super, brilliant, fine, fun, best, plenty, cracking, sick, dope, killer, hype, wrong, odd, weird, missing, expensive, trouble, hassle, bother',
    'how products are praised':
      'bestselling, bestseller, popular, famous, favourite, favorite, beloved, handmade, usual, proud',
    'how much':
      'very, quite, completely, totally, some, any, only, alone, exactly, hardly, just, least, most, nearly, almost, smidge, smidgen',
    'now or later':
      'now, soon, always, ready, quickly, quick, again, once, finally, possible, time',
    'by the way':
      'also, really, actually, basically, honestly, anyway, maybe, perhaps, please, hopefully, ideally, personally, overall, unfortunately, sure, afraid, idea, note, notes, feedback',
    'yes and no':
      'ok, okay, yes, yeah, yep, yup, well, alright, nope, approved, approve, approves, thumbs',
    'sounds people make':
      'hmm, hm, um, uh, oh, ah, wow, omg, lol, haha, yo, lah, oops, whoops, gosh, goodness, xx',
    greetings:
      'hello, hi, hey, hiya, heya, howdy, cheers, hej, hola, hallo, shalom, bonjour, ciao, tak, danke, gracias, merci, bitte, por favor',
    'written in haste':
      'typo, spelled, spelt, spelling, idk, imo, rn, r, ur, teh, smth, pleasee, plase',
    'where it is seen':
      'instagram, insta, ig, facebook, fb, tiktok, youtube, meta, social, media, online, reel style, page, header, website, format, size, english',
    'what it is for':
      'organic, sponsored, marketing, promotional, product, products, shop, store, brand, company, business, deliverable, deliverables, attached',
  },
} as const
