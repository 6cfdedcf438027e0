import type { Endpoints } from '../provider'
import { accountOf } from '../records/account'

export default {
  'GET /account': ({ session }) => accountOf(session),
} satisfies Endpoints
