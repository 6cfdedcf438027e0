import { refuse, type Endpoints, type OpenCall } from '../provider'

const days: Record<string, number | undefined> = { '1d': 1, '1w': 7, '31d': 31, '365d': 365, all: 900 }

/** Returns a graph of a switch port's traffic, like those of the provider's monitoring. */
function graph(port: string, length: number) {
  const points = Array.from({ length: 101 }, (_, x) => {
    const wave = Math.sin(x / 6 + port.length + length) * 40 + Math.sin(x / 2.3) * 15
    return `${x * 10},${(120 - wave).toFixed(0)}`
  })
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1000 240"><rect width="1000" height="240" fill="#f8f9fa"/>
<path d="M0,200 L${points.join(' ')} L1000,200 z" fill="#4361ee" fill-opacity=".35" stroke="#4361ee" stroke-width="2"/>
<text x="12" y="24" font-family="sans-serif" font-size="16">Port ${encodeURIComponent(port)}, ${length} days</text></svg>`
}

export const open = {
  'GET /image_proxy.php': ({ provider, query }) => {
    if (!provider.sessions.has(query.sessionid ?? '')) refuse('Please sign in.', { status: 401 })
    const length = days[query.graph_start ?? '']
    if (!query.port || !length) return refuse('There is no such graph.', { status: 404 })
    return new Response(graph(query.port, length), { headers: { 'Content-Type': 'image/svg+xml' } })
  },
} satisfies Endpoints<OpenCall>
