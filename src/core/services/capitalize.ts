export const capitalize = (text: string) => text.charAt(0).toUpperCase() + text.slice(1)

/** Turns a link's name into a heading: `welcome_email` becomes "Welcome email". */
export const linkWord = (link: string) => capitalize(link.replaceAll('_', ' '))
