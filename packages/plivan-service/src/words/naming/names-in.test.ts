import { expect, test } from 'vitest'
import { namesIn } from './names-in.ts'

test.each([
  ['Face cream, 50 ml, 29.90. its called Velvet Day. Video pls', 'Velvet Day'],
  ['The name is Little Lamb cardigan', 'Little Lamb cardigan'],
  ['Its called Dublin in the Rain, A3, €25', 'Dublin in the Rain'],
  ['We sell our own shampoo. It is called Silk & Stone, 18 euros', 'Silk & Stone'],
  ['Could you call it Grandma’s Log Cabin?', 'Grandma’s Log Cabin'],
  ['The name of the bag is Clara and it costs 90 euros', 'Clara'],
  ['call it moonrise instead', 'moonrise'],
  ['It’s called “20 Paces”, a walking stick', '20 Paces'],
  ['its called Yoga with Hanna', 'Yoga with Hanna'],
  ['It’s called Luna with Swarovski stones', 'Luna'],
  ['The name isn’t right, it’s Honeybee lip balm', 'Honeybee lip balm'],
  ['fig & cedar is the name', 'fig & cedar'],
  ['Please put Alpenhof goat cheese as the name', 'Alpenhof goat cheese'],
  ['We named it Pip', 'Pip'],
  ['This mug is called Sunny', 'Sunny'],
  ['My wife calls it the Sunday Apron', 'Sunday Apron'],
  ['Name: Little Fox rattle', 'Little Fox rattle'],
  ['The name is spelled wrong, it should be Kaffeepause', 'Kaffeepause'],
  ['Let’s call it a day', undefined],
  ['Put the name at the end', undefined],
  ['Fern & Ember is the name of our shop', undefined],
  ['It’s Italian leather', undefined],
  ['Our shop is called Fern & Ember', undefined],
  ['My name is Anna', undefined],
  ['The name is too small', undefined],
  ['The name is hard to read', undefined],
  ['I make lamps out of bottles, this one is the Bordeaux', undefined],
  ['It’s French', undefined],
  ['They call me the Jam Lady', undefined],
])('“%s” calls the thing on the photo %s', (text, name) => {
  expect(namesIn(text).called?.name).toBe(name)
})

test.each([
  ['I make cutting boards out of walnut and maple. This one is $85', 'cutting boards'],
  ['A film of my rhubarb and ginger jam for my daughter', 'rhubarb and ginger jam'],
  ['I need two pictures for my web shop, the hand balm with lavender, 12 euros', 'hand balm'],
  ['Hey, can we get a video for our new pale ale, Driftwood. 4 pack is $24', 'Driftwood'],
  ['We have a new city bike in the shop, the Tilda 7, with 7 gears', 'Tilda 7'],
  ['$64, and it’s the Wren Vase', 'Wren Vase'],
  ['Olive oil, new harvest! The brand is Casa Oliva', 'Olive oil'],
  ['Our book of the month is Winter at the Harbour, hardcover', 'Winter at the Harbour'],
  ['Our Christmas stollen is ready. 1 kg, 19.90 euros', 'Christmas stollen'],
  ['honeycomb, 18 dollars, one video', 'honeycomb'],
  ['phone case w/ flowers 15€ tiktok video', 'phone case'],
  ['I run a small café and do a cheese board for $45', 'cheese board'],
  ['We’re doing 2 for 1 on all sundaes this bank holiday', 'sundaes'],
  ['Thanksgiving sides are back! Mac and cheese, greens, cornbread, $65', 'Thanksgiving sides'],
  ['We have a sale this weekend on the Daisy earrings', 'Daisy earrings'],
  ['Our lip balm is vegan and comes in a tin. Price 6.50 euros', 'lip balm'],
  ['Hand wash and wax this month for 59 instead of 79', 'Hand wash and wax'],
  ['Haircut and colour 75 € in march', 'Haircut and colour'],
  ['new hot sauce!!! Red Widow, super spicy, 9 bucks', 'Red Widow'],
  ['The Willow, our new garden bench. $349', 'Willow'],
  ['Chili oil “Angry Grandma” 9.50', 'Angry Grandma'],
  ['oak stool', 'oak stool'],
  ['honey video please, for my daughters facebook', 'honey'],
  ['My guitar course starts in March, 8 evenings, 240 euros', 'guitar course'],
  ['This quilt took me 3 months. I’d like 300 dollars', 'quilt'],
  ['These are my beeswax wraps, can you do a short video?', 'beeswax wraps'],
  ['This is Biscuit, our knitted bear', 'Biscuit'],
  ['This is the Bordeaux', 'Bordeaux'],
  ['New in the shop: cinnamon buns', 'cinnamon buns'],
  ['Our bath bombs are finally back in stock!', 'bath bombs'],
  ['I sell these at the Saturday market, 12 euros each', undefined],
  ['It’s for my website header', undefined],
  ['My neighbour told me about this app', undefined],
  ['Soap, candle and bath salts, $40 for all three', undefined],
  ['Could you do a clip for my whatsapp status', undefined],
  ['Cold weather is here! Make a video', undefined],
  ['Can you make this look good for Instagram', undefined],
  ['A video of a dog eating this', undefined],
  ['We’re opening a new café on Friday and want a video of about 20 seconds', undefined],
])('“%s” shows or sells %s', (text, name) => {
  expect(namesIn(text).shown?.name).toBe(name)
})

test.each([
  ['its a phone case, Jelly Case, 9.99', 'Jelly Case'],
  ['This part is too long, and show the back of it', undefined],
  ['oops, 20 dollars', undefined],
])('the later message “%s” names %s', (text, name) => {
  expect(namesIn(text).told?.name).toBe(name)
})

test.each([
  ['We carve wooden ducks! Waddle the Duck is for little ones, $35', 'Waddle the Duck'],
  ['A new chew toy of natural rubber, the Gnarly Knot. $17', 'Gnarly Knot'],
  ['A video for our Earl Grey. £7.50 a tin', 'Earl Grey'],
  ['A video of my candle in the style of Wes Anderson', 'candle'],
  ['I make fresh pasta in the North End. This here is the pappardelle, $9', 'pappardelle'],
])('in “%s” the product is %s, whatever else has capitals', (text, name) => {
  expect(namesIn(text).shown?.name).toBe(name)
})

test.each([
  ['I need a video about my new e-book, Slow Mornings', 'Slow Mornings'],
  ['A video of my rhubarb and ginger jam', 'rhubarb and ginger jam'],
  ['Video for our dog walking service', 'dog walking service'],
  ['A video of the mug and two pictures of the vase', 'mug'],
  ['A video of the lamp by Friday', 'lamp'],
  ['A clip of my pet portraits with the price', 'pet portraits'],
  ['The same for our Ethiopia', 'Ethiopia'],
  ['A video of my scarf and another one', 'scarf'],
  ['A video of someone pouring tea', undefined],
  ['A video for our summer sale', undefined],
  ['One for my website and one for Instagram', undefined],
])('“%s” orders something of %s', (text, name) => {
  expect(namesIn(text).ordered?.name).toBe(name)
})
