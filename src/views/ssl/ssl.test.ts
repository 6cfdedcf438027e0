import userEvent from '@testing-library/user-event'
import { screen, waitFor } from '@testing-library/vue'
import { expect, it } from 'vitest'
import { certificate } from '#fake-provider/records/ssl'
import { openScreen } from '#tests/openScreen'
import { press } from '#tests/press'
import { sent } from '#tests/provider'

it('shows the files that a web server needs, but the private key only on request', async () => {
  await openScreen('/ssl/3005')
  expect(await screen.findByLabelText('Certificate')).toHaveProperty(
    'value',
    expect.stringMatching(/^-----BEGIN CERTIFICATE-----/),
  )
  const { ssl_ca_inter, ssl_ca_root } = certificate()
  expect(screen.getByLabelText('Certificate chain')).toHaveProperty(
    'value',
    `${ssl_ca_inter}\n${ssl_ca_root}`,
  )
  expect(document.body.innerHTML).not.toContain('PRIVATE KEY')
  await press('Show the private key')
  expect(screen.getByLabelText('Private key')).toHaveProperty(
    'value',
    expect.stringMatching(/^-----BEGIN PRIVATE KEY-----/),
  )
  expect(JSON.stringify([localStorage, sessionStorage])).not.toContain('PRIVATE KEY')
})

it('links to approver, invoices and cancellation even if the provider sends no links', async () => {
  await openScreen('/ssl/3002')
  const links = await screen.findAllByRole('link', { name: /invoices|approver|cancel/i })
  expect(links.map(link => link.getAttribute('href'))).toEqual(
    ['change_approver_email', 'invoices', 'cancel'].map(link => `/ssl/3002/${link}`),
  )
  expect(document.querySelector('main')?.textContent).not.toMatch(/\$|Next Invoice/)
})

it('changes the e-mail address of the approver', async () => {
  await openScreen('/ssl/3005/change_approver_email')
  const field = await screen.findByRole('textbox', { name: 'Select Approver Email' })
  const chosen = () => document.querySelector('.multiselect__single')?.textContent.trim()
  await waitFor(() => expect(chosen()).toBe('hostmaster@sample.example'))
  await userEvent.click(field)
  // Enter takes the first match, not the second entry, which the arrow key had highlighted.
  await userEvent.keyboard('{ArrowDown}master{Enter}')
  expect(chosen()).toBe('hostmaster@sample.example')
  await userEvent.keyboard('{Enter}')
  await userEvent.click(await screen.findByText('webmaster@sample.example'))
  expect(document.activeElement).toBe(field)
  // Enter reopens the list, then takes its first entry, which is the current choice.
  await userEvent.keyboard('{Enter}')
  await userEvent.keyboard('{Enter}')
  await press('Submit')
  await screen.findByText(/sent to webmaster@sample.example/)
  expect(sent('POST /ssl/3005/change_approver_email')).toEqual([
    { approver_email: 'webmaster@sample.example' },
  ])
})

it("submits the search for a new certificate to the provider's panel", async () => {
  await openScreen('/ssl/order')
  const form = (await screen.findByRole('textbox', { name: 'Hostname' })).closest('form')!
  expect([form.method, new URL(form.action).pathname]).toEqual(['post', '/ssl_order'])
  expect(Object.fromEntries(new FormData(form))).toEqual({ hostname: '' })
})
