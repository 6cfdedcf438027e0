import { expect, it } from 'vitest'
import { safeMarkup } from './safeMarkup'

it.each([
  ['<b onclick="x()">a</b>', '<b>a</b>'],
  ['<img src="x" onerror="x()">', '<img src="x" alt="">'],
  ['<script>x()</script><iframe src="/"></iframe>a', 'a'],
  ['<a href="javascript:x()">a</a>', '<a>a</a>'],
  ['<a href="ftp://x">a</a>', '<a>a</a>'],
  ['<a href="mailto:a@b.c">a</a>', '<a href="mailto:a@b.c">a</a>'],
  ['<a href="/vps">a</a>', '<a href="/vps">a</a>'],
  ['<img src="data:image/png;base64,AA==" alt="">', '<img src="data:image/png;base64,AA==" alt="">'],
  [
    '<form action="https://evil.example">Sign in: <input type="password"><button>Go</button></form>',
    'Sign in: Go',
  ],
  ['<p style="position: fixed !important; color: red;">a</p>', '<p style="color: red;">a</p>'],
  [
    '<table><tbody><tr><td style="color: red;">a</td></tr></tbody></table>',
    '<table><tbody><tr><td style="color: red;">a</td></tr></tbody></table>',
  ],
])('turns %s into %s', (markup, safe) => expect(safeMarkup(markup)).toBe(safe))

it.each([
  ['/sudo/abc', false],
  ['/vps/../SUDO/abc', false],
  ['\\logout', false],
  [`//${location.host}/logout?x=1`, false],
  ['https:/%6Cogout/', false],
  [`http://${location.hostname}:8080/mail/1/reset_password`, false],
  ['/apiv2/vps/12/stop', false],
  ['/sudoku', true],
  ['/mail/1', true],
  ['https://example.com/sudo/abc', true],
])('keeps a link to %s in markup by people: %s', (address, isLink) => {
  const markup = `<a href="${address}">a</a>`
  expect(safeMarkup(markup, { isByPeople: true })).toBe(isLink ? markup : '<a>a</a>')
})

const acts = '/mail/1/reset_password'

it.each([
  [`<img src="${acts}"><img src="//${location.host}${acts}">`, '<img alt=""><img alt="">'],
  [`<img srcset="${acts} 1x"><video poster="${acts}"></video>`, '<img alt=""><video></video>'],
  [`<table background="${acts}"></table>`, '<table></table>'],
  ['<a href="/vps" download>a</a><label for="a">b</label>', '<a href="/vps">a</a><label>b</label>'],
  [
    `<p style="color: rgb(1, 2, 3); list-style-image: url(${acts}); --a: u\\72l(${acts}); cursor: var(--a)">a</p>`,
    '<p style="color: rgb(1, 2, 3);">a</p>',
  ],
  ['<img src="https://example.com/a.png" alt="">', '<img src="https://example.com/a.png" alt="">'],
  ['<img src="data:image/png;base64,AA==" alt="">', '<img src="data:image/png;base64,AA==" alt="">'],
])('removes whatever loads or acts for the customer from markup by people: %s', (markup, safe) =>
  expect(safeMarkup(markup, { isByPeople: true })).toBe(safe),
)
