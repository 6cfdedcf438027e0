const env = import.meta.env as Record<string, string | undefined>

const setting = (name: string, fallback = '') => env[`VITE_${name}`] ?? fallback

// The fake provider imports this file in Node, where there is no `location`.
const origin = typeof location === 'undefined' ? '' : location.origin
const apiBaseUrl = setting('API_BASE_URL', `${origin}/apiv2`)
/** The base address of the provider's older pages: the API's address without a trailing `/apiv2`. */
const panelUrl = apiBaseUrl.replace(/\/apiv2$/, '')
// This may be a path on the portal's own host.
const publicSiteUrl = setting('PUBLIC_SITE_URL', 'https://www.halvex.example').replace(/^\//, `${origin}/`)

/** The settings of a deployment, fixed at build time. Every setting has a default that works locally. */
export const settings = {
  apiBaseUrl,
  panelUrl,
  /** The provider's public web site. Texts mention it by its host. */
  publicSiteUrl,
  publicSiteHost: publicSiteUrl.replace(/^https?:\/\/|\/.*$/g, ''),
  termsOfServiceUrl: setting('TERMS_OF_SERVICE_URL', 'https://www.halvex.example/terms'),
  /** The company's name in the footer and in other texts. */
  companyName: setting('COMPANY_NAME', 'Halvex'),
  logoUrl: setting('LOGO_URL', '/images/halvex.svg'),
  shortLogoUrl: setting('SHORT_LOGO_URL', '/images/halvex_short.svg'),
  oAuthCallbackUrl: setting('OAUTH_CALLBACK_URL', `${panelUrl}/oauth/callback.php`),

  /** Where customers get the authenticator app. */
  authenticatorUrl: setting('AUTHENTICATOR_URL', 'https://support.google.com/accounts/answer/1066447'),

  // Third-party services are left out if their key or address is missing.
  turnstileSiteKey: setting('TURNSTILE_SITE_KEY'),
  turnstileScriptUrl: setting(
    'TURNSTILE_SCRIPT_URL',
    'https://challenges.cloudflare.com/turnstile/v0/api.js',
  ),
  recaptchaSiteKey: setting('RECAPTCHA_SITE_KEY'),
  recaptchaScriptUrl: setting('RECAPTCHA_SCRIPT_URL', 'https://www.google.com/recaptcha/api.js'),
  /** The identity providers on the sign-in screen, set as a comma-separated list: Google,GitHub,Facebook. */
  oAuthProviders: setting('OAUTH_PROVIDERS').split(',').filter(Boolean),
  liveChatUrl: setting('LIVE_CHAT_URL'),
  liveChatPropertyId: setting('LIVE_CHAT_PROPERTY_ID'),
  /** The prefix of the chat script's global variables. */
  liveChatGlobal: setting('LIVE_CHAT_GLOBAL', 'LiveChat'),
  replayScriptUrl: setting('REPLAY_SCRIPT_URL'),

  paypalClientId: setting('PAYPAL_CLIENT_ID'),
  paypalScriptUrl: setting('PAYPAL_SCRIPT_URL', 'https://www.paypal.com/sdk/js'),
  /** The bank account for manual transfers. Texts show it. */
  bankAccountName: setting('BANK_ACCOUNT_NAME', 'Halvex'),
  bankAccountNumber: setting('BANK_ACCOUNT_NUMBER', '000123456789'),
  bankBranchCode: setting('BANK_BRANCH_CODE', 'HALV0000001'),

  /** What an affiliate earns per sale, in US dollars. */
  affiliateCommission: Number(setting('AFFILIATE_COMMISSION', '100')),

  /** The host of the ready-made CD images. */
  imageHost: setting('IMAGE_HOST', 'mirror.halvex.example'),

  supportEmail: setting('SUPPORT_EMAIL', 'support@halvex.example'),
  /** The address for questions about bills. Texts show it. */
  billingEmail: setting('BILLING_EMAIL', 'billing@halvex.example'),
}
