/** A value inside a text; the formatter would read its at signs as links. */
export const literal = (value: string) => value.replaceAll('@', "{'@'}")
