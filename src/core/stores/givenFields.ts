/** The fields that an answer fills in; what it leaves out keeps the value that it has. */
export const givenFields = <Fields extends object>(fields: Fields) =>
  Object.fromEntries(
    Object.entries(fields).filter(([, value]) => value !== undefined && value !== null),
  ) as Partial<Fields>
