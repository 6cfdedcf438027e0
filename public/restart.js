/*
 * Runs after the portal's first script, or when that couldn't be loaded. Then the page is blank, and in Safari it would stay
 * so until the tab is closed: a script that was lost while it was fetched ahead counts as lost until it is fetched otherwise.
 * Going Back, or opening a tab again, a browser may also begin with a page that it has kept, whose scripts are gone since.
 */
async function restart() {
  const files = document.querySelectorAll('script[src], link[rel=modulepreload]')
  await Promise.all(Array.from(files, ({ src, href }) => fetch(src || href)))
  // Once, until the portal has started: a browser that can't read the script gets no further by loading it again.
  if (sessionStorage.getItem('restarted')) throw new Error('No way to start')
  sessionStorage.setItem('restarted', 'true')
  location.reload()
}

function tell() {
  document.getElementById('app').textContent =
    'My Halvex could not be loaded. Please check your connection, then reload the page.'
}

if (!('dom' in window)) restart().catch(tell)
