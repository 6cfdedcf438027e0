/** How a language is written. The tests use this to find texts with the letters of a related language. */
interface LanguageRules {
  /** The Unicode script of its letters. The default is Latin. */
  script?: string
  /** Matches what its texts must not contain. */
  forbidden?: RegExp
  /** How its sentences end, if not with a full stop. */
  stop?: 'none' | 'colon'
}

const ascii = { forbidden: /[^\x20-\x7e©–—“”„’]/ }

export const languageRules: Record<string, LanguageRules | undefined> = {
  am: { script: 'Ethiopic', forbidden: /,(?!\d)|[^.]\.$/ },
  ar: { script: 'Arabic', forbidden: /[?,پچژگکیەۆێڕڵ]/ },
  be: { script: 'Cyrillic', forbidden: /[ищъ]/i },
  bg: { script: 'Cyrillic', forbidden: /[јыэ]/i },
  bn: { script: 'Bengali' },
  ceb: ascii,
  ckb: { script: 'Arabic', forbidden: /[كيةىأإ]/ },
  co: { forbidden: /[áéíóú]/i },
  el: { script: 'Greek', forbidden: /[\u037e?\u1f00-\u1fff]/ },
  eo: { forbidden: /[cghjs]x/ },
  fa: { script: 'Arabic', forbidden: /[كي]/ },
  ga: { forbidden: /[àèìòù]/i },
  gd: { forbidden: /[áéíóú]/i },
  gl: { forbidden: /[çãõ]/i },
  gu: { script: 'Gujarati', forbidden: /[\u200c\u200d]/ },
  he: { script: 'Hebrew', forbidden: /[\u0591-\u05c7\u05f3\u05f4]/ },
  hi: { script: 'Devanagari' },
  hmn: ascii,
  hy: { script: 'Armenian', stop: 'colon' },
  id: ascii,
  ig: { forbidden: /\p{M}/u },
  ja: { script: 'Japanese' },
  ka: { script: 'Georgian' },
  kk: { script: 'Cyrillic' },
  km: { script: 'Khmer' },
  kn: { script: 'Kannada' },
  ko: { script: 'Hangul', forbidden: /\p{Script=Han}/u },
  ky: { script: 'Cyrillic', forbidden: /[әғқұі]/i },
  lo: { script: 'Lao', stop: 'none' },
  // Malagasy needs the "à": "tanàna" is a city, "tanana" is a hand.
  mg: { forbidden: /[^\x20-\x7eà©–—“”„’]/ },
  mk: { script: 'Cyrillic', forbidden: /[йъыьэюя]/i },
  ml: { script: 'Malayalam', forbidden: /\u200d/ },
  mn: { script: 'Cyrillic' },
  mr: { script: 'Devanagari' },
  ms: ascii,
  my: { script: 'Myanmar' },
  ne: { script: 'Devanagari' },
  ny: ascii,
  pa: { script: 'Gurmukhi' },
  ps: { script: 'Arabic', forbidden: /[گ\u200c]/ },
  ro: { forbidden: /[\u015e\u015f\u0162\u0163]/ },
  ru: { script: 'Cyrillic', forbidden: /[ієїґ]/i },
  sd: { script: 'Arabic', forbidden: /[یہھ]/ },
  si: { script: 'Sinhala' },
  sk: { forbidden: /[ěřů]/i },
  sl: { forbidden: /[ćđ]/i },
  sm: { forbidden: /[āēīōūʻ]/i },
  sn: ascii,
  so: ascii,
  sr: { script: 'Cyrillic', forbidden: /[йъыьэюя]/i },
  sw: ascii,
  ta: { script: 'Tamil' },
  te: { script: 'Telugu' },
  tg: { script: 'Cyrillic', forbidden: /[цщыь]/i },
  th: { script: 'Thai', forbidden: /[๐-๙]/, stop: 'none' },
  tl: ascii,
  uk: { script: 'Cyrillic', forbidden: /[ъыэё]/i },
  ur: { script: 'Arabic', forbidden: /[هكي]/ },
  uz: ascii,
  vi: { forbidden: /\p{M}/u },
  xh: ascii,
  yi: { script: 'Hebrew', forbidden: /[\u05f0-\u05f2\ufb1d-\ufb4f]/ },
  zh: {
    script: 'Han',
    forbidden: /[個們這來說時國對後學會發點開關無將帳號碼電書網設務單錄顯選擇確認刪儲執連請輸]/,
  },
  zu: ascii,
}

/** Languages that join or separate letters with an invisible character. */
export const joiners: Record<string, RegExp | undefined> = {
  fa: /\u200c/g,
  te: /\u200c/g,
  kn: /\u200c/g,
  ml: /\u200c/g,
  si: /\u200d/g,
  bn: /\u200d/g,
}
