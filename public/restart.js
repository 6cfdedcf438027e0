/*
 * Runs after the portal's first script, or when that couldn't be loaded. Then the page is blank, and in Safari it would stay
 * so until the tab is closed: a script that was lost while it was fetched ahead counts as lost until it is fetched otherwise.
 */
async function restart() {
  const files = document.querySelectorAll('script[src], link[rel=modulepreload]')
  const answers = await Promise.all(Array.from(files, ({ src, href }) => fetch(src || href)))
  // Once, until the portal has started: a browser that can't read the script gets no further by loading it again.
  if (sessionStorage.getItem('restarted') || !answers.every(({ ok }) => ok))
    throw new Error('No way to start')
  sessionStorage.setItem('restarted', 'true')
  location.reload()
}

function tell() {
  document.getElementById('app').textContent =
    'My Halvex could not be loaded. Please check your connection, then reload the page.'
}

if (!('dom' in window)) restart().catch(tell)
