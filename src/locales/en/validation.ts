export default {
  required: '{field} is required',
  email: 'Must be a valid email address',
  minLength: 'Must be at least {min} characters',
  maxLength: 'Must be no more than {max} characters',
  passwordMatch: 'Passwords must match',
  invalidFormat: 'Invalid format',
  numeric: 'Must be a number',
  url: 'Must be a valid URL',
  ipAddress: 'Must be a valid IP address',
  hostname: 'Must be a valid hostname',
}
