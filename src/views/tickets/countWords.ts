export const longestReply = 500

export const countWords = (text: string) => text.split(/\s+/).filter(Boolean).length
