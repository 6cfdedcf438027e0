/** The pictures that support can look at, and the portal shows. */
export const pictureTypes = ['image/gif', 'image/jpeg', 'image/png']
