/*
 * Reloads the page if the portal's first script, which sets `window.dom`, failed to load. The page would stay blank.
 * There are two known causes:
 * - The connection failed. Safari remembers a failed preload until the tab is closed or the script is fetched in some
 *   other way, so all scripts are fetched before the reload.
 * - After Back or reopening a tab, the browser shows a cached page whose scripts were removed by a newer release.
 */
async function restart() {
  const files = document.querySelectorAll('script[src], link[rel=modulepreload]')
  await Promise.all(Array.from(files, ({ src, href }) => fetch(src || href)))
  // Reload only once: a browser that can't parse the script would reload forever. The portal clears the flag on start.
  if (sessionStorage.getItem('restarted')) throw new Error('No way to start')
  sessionStorage.setItem('restarted', 'true')
  location.reload()
}

function tell() {
  document.getElementById('app').textContent =
    'My Halvex could not be loaded. Please check your connection, then reload the page.'
}

if (!('dom' in window)) restart().catch(tell)
