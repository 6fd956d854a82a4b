/**
 * The options for the sample shop's creatives, such as scenes, themes and formats. `productTypes`
 * lists the video types that suit each product.
 */
export const mockCreativeStyles = {
  videoTypes: [
    {
      id: 'unboxing',
      name: 'Unboxing',
      desc: 'Hands open the box, product revealed',
      art: 'unboxing',
    },
    {
      id: 'model',
      name: 'Model presenting',
      desc: 'A person holds and shows the piece',
      art: 'model',
    },
    {
      id: 'process',
      name: 'Process / making-of',
      desc: 'Tiles being set, grout, the reveal',
      art: 'process',
    },
    {
      id: 'before-after',
      name: 'Before & after',
      desc: 'Photo on the left, mosaic on the right',
      art: 'beforeafter',
    },
    { id: 'reaction', name: 'Customer reaction', desc: 'Gift opened, the smile', art: 'reaction' },
  ],
  imageScenes: [
    { id: 'hands', name: 'Hands holding', desc: 'Product held up to camera', art: 'hands' },
    { id: 'flatlay', name: 'Flat lay', desc: 'Top-down on linen with props', art: 'flatlay' },
    { id: 'lifestyle', name: 'Lifestyle', desc: 'On the wall, in a real room', art: 'lifestyle' },
    { id: 'plivan', name: 'Plivan', desc: 'Plain background, soft light', art: 'plivan' },
  ],
  themes: [
    { id: 'valentines', name: 'Valentine’s', desc: 'Reds, hearts, gift wrap', art: 'valentines' },
    { id: 'halloween', name: 'Halloween', desc: 'Orange, dusk, pumpkins', art: 'halloween' },
    { id: 'xmas', name: 'Christmas', desc: 'Green, gold, snow', art: 'xmas' },
    { id: 'mothers', name: 'Mother’s day', desc: 'Pastels, flowers', art: 'mothers' },
    { id: 'black-friday', name: 'Black Friday', desc: 'Bold, black, a deal', art: 'plivan' },
    { id: 'trend', name: 'Trend · hands holding it', desc: '', art: 'hands', ai: true },
  ],
  formats: [
    { id: '9x16', name: '9:16', label: 'Vertical', desc: 'Reels · TikTok · Stories' },
    { id: '1x1', name: '1:1', label: 'Square', desc: 'Feed · everywhere' },
    { id: '4x5', name: '4:5', label: 'Portrait', desc: 'Feed · ads' },
    { id: '16x9', name: '16:9', label: 'Landscape', desc: 'YouTube · website' },
  ],
  lengths: [
    { s: 8, desc: 'Hook · Reels' },
    { s: 15, desc: 'Reels · TikTok' },
    { s: 30, desc: 'Ads · story' },
    { s: 60, desc: 'YouTube · website' },
  ],
  moreVideoTypes: [
    {
      id: 'onboarding',
      name: 'Onboarding / how-to',
      desc: 'A first-timer opens it and makes the first piece',
      art: 'onboarding',
    },
    {
      id: 'holding',
      name: 'Hands holding',
      desc: 'Held up to the light, turned slowly',
      art: 'hands',
    },
    {
      id: 'table',
      name: 'Table scene',
      desc: 'On the table, a cup, morning light',
      art: 'flatlay',
    },
    { id: 'room', name: 'Room reveal', desc: 'Walk in, the piece on the wall', art: 'lifestyle' },
  ],
  productTypes: {
    'p-1': [
      { id: 'unboxing', shows: 'The gift box opens, their pet in glass' },
      { id: 'reaction', shows: 'The gift is opened, the smile' },
      { id: 'before-after', shows: 'Their pet’s photo, then the mosaic' },
      { id: 'model', shows: 'Someone holds the portrait up' },
    ],
    'p-2': [
      { id: 'onboarding', shows: 'A first-timer opens the kit, sets the first tile' },
      { id: 'unboxing', shows: 'Tiles, grout, base and video laid out' },
      { id: 'process', shows: 'Tiles set, grout, the reveal' },
      { id: 'before-after', shows: 'Empty base, then the finished mosaic' },
    ],
    'p-3': [
      { id: 'holding', shows: 'Held up to the light, turned slowly' },
      { id: 'table', shows: 'On the table under a cup, morning light' },
      { id: 'unboxing', shows: 'Four coasters out of the linen wrap' },
    ],
    'p-4': [
      { id: 'room', shows: 'Walk in, the sunset on the wall' },
      { id: 'process', shows: '200 tiles set one by one' },
      { id: 'model', shows: 'Someone lifts it onto the wall' },
    ],
  },
}
