export const capitalize = (text: string) => text.charAt(0).toUpperCase() + text.slice(1)

/** A link's name as headings show it: `welcome_email` is "Welcome email". */
export const linkWord = (link: string) => capitalize(link.replaceAll('_', ' '))
