/** How the provider answers; told for one browser with the cookie `provider`, such as "fail /vps". */
export const behaviours = ['normal', 'slow', 'fail', 'silent'] as const

const sleep = (milliseconds: number) => new Promise(resolve => setTimeout(resolve, milliseconds))

/** Misbehaves where it has been told to; a behaviour may be limited to addresses that hold a text. */
export async function misbehave(told: string, address: string): Promise<Response | undefined> {
  const [behaviour, part = ''] = told.split(' ')
  if (!address.includes(part)) return undefined

  if (behaviour === 'slow') await sleep(3000)
  if (behaviour === 'silent') await new Promise(() => undefined)
  if (behaviour === 'fail')
    return new Response('<h1>Bad gateway</h1>', { status: 502, headers: { 'Content-Type': 'text/html' } })
  return undefined
}
