import { expect, it } from 'vitest'
import { isForPanel } from './isForPanel'

const json = 'application/json, */*;q=0.5'

it.each([
  ['GET', '/mail/12/reset_password', 'same-origin', json, true],
  ['GET', '/vps/12/welcome_email', 'same-origin', json, true],
  // Scripts on other web sites can send `Accept: application/json`, too.
  ['GET', '/mail/12/reset_password', 'cross-site', json, false],
  ['GET', '/mail/12/reset_password', 'same-site', json, false],
  ['GET', '/mail/12/reset_password', undefined, json, false],
  // Text in the Accept header must not be mistaken for a part of the address.
  ['GET', '/mail%2F12%2Freset_password', 'cross-site', `a/1/reset_password same-origin ${json}`, false],
  // Links and images in the portal don't ask for JSON.
  ['GET', '/mail/12/reset_password', 'same-origin', 'text/html,*/*;q=0.8', false],
  ['GET', '/mail/12/reset_password%20same-origin%20application/json', 'same-origin', 'image/*', false],
  ['POST', '/mail/12', 'same-origin', json, true],
  ['POST', '/mail/12', 'cross-site', '*/*', false],
  ['POST', '/ssl_order', 'same-origin', 'text/html', true],
  ['GET', '/mail/12', 'same-origin', json, false],
  ['GET', '/apiv2/tickets/search/a%2Fb?x=/../', 'same-origin', '*/*', true],
  ['GET', '/pdf.php?id=1', 'same-origin', 'text/html', true],
  ['GET', '/apiv2x', 'same-origin', '*/*', false],
  // A proxy and the panel may resolve these paths differently.
  ['GET', '/mail/12/reset_password/..%2f..%2f..%2fapiv2/x', 'cross-site', 'text/html', false],
  ['GET', '/apiv2/%2E.%2Fmail/12/reset_password', 'cross-site', 'text/html', false],
])('forwards %s %s (%s, Accept: %s) to the panel: %s', (method, url, site, accept, isHanded) =>
  expect(isForPanel({ method, url, headers: { 'sec-fetch-site': site, accept } })).toBe(isHanded),
)
