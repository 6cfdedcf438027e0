import { literal, minLength, nonEmpty, object, pipe, string, union } from 'valibot'

const required = (label: string) => pipe(string(), nonEmpty(`${label} is required`))
const long = minLength<string, 6, string>(6, 'Password must be at least 6 characters')

/** A new user needs a password; of a known one it stays when the input is empty. */
export const userRules = (isKnown: boolean) =>
  object({
    firstName: required('First Name'),
    lastName: required('Last Name'),
    username: required('Username'),
    password: isKnown
      ? union([literal(''), pipe(string(), long)], long.message)
      : pipe(string(), nonEmpty('Password is required'), long),
  })
