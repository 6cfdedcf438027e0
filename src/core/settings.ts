const env = import.meta.env as Record<string, string | undefined>

const setting = (name: string, fallback = '') => env[`VITE_${name}`] ?? fallback

// The fake provider reads some of this too, where there is no page.
const origin = typeof location === 'undefined' ? '' : location.origin
const apiBaseUrl = setting('API_BASE_URL', `${origin}/apiv2`)
/** The host of the provider's older pages: the API's address without its last segment. */
const panelUrl = apiBaseUrl.replace(/\/apiv2$/, '')
// A path stands for a site on the portal's own host.
const publicSiteUrl = setting('PUBLIC_SITE_URL', 'https://www.halvex.example').replace(/^\//, `${origin}/`)

/** What a deployment fixes when it builds the portal. Every setting has a default that works locally. */
export const settings = {
  apiBaseUrl,
  panelUrl,
  /** The provider's public web site, and its host as texts name it. */
  publicSiteUrl,
  publicSiteHost: publicSiteUrl.replace(/^https?:\/\/|\/.*$/g, ''),
  termsOfServiceUrl: setting('TERMS_OF_SERVICE_URL', 'https://www.halvex.example/terms'),
  /** The legal name in the footer. */
  companyName: setting('COMPANY_NAME', 'Halvex'),
  logoUrl: setting('LOGO_URL', '/images/halvex.svg'),
  shortLogoUrl: setting('SHORT_LOGO_URL', '/images/halvex_short.svg'),
  oAuthCallbackUrl: setting('OAUTH_CALLBACK_URL', `${panelUrl}/oauth/callback.php`),

  /** Where customers get the authenticator app. */
  authenticatorUrl: setting('AUTHENTICATOR_URL', 'https://support.google.com/accounts/answer/1066447'),

  // A third party without its key or address is left out of the page.
  turnstileSiteKey: setting('TURNSTILE_SITE_KEY'),
  turnstileScriptUrl: setting(
    'TURNSTILE_SCRIPT_URL',
    'https://challenges.cloudflare.com/turnstile/v0/api.js',
  ),
  recaptchaSiteKey: setting('RECAPTCHA_SITE_KEY'),
  recaptchaScriptUrl: setting('RECAPTCHA_SCRIPT_URL', 'https://www.google.com/recaptcha/api.js'),
  /** The identity providers on the sign-in screen's buttons, parted by commas: Google,GitHub,Facebook. */
  oAuthProviders: setting('OAUTH_PROVIDERS').split(',').filter(Boolean),
  liveChatUrl: setting('LIVE_CHAT_URL'),
  liveChatPropertyId: setting('LIVE_CHAT_PROPERTY_ID'),
  /** The name that the chat provider's page globals begin with. */
  liveChatGlobal: setting('LIVE_CHAT_GLOBAL', 'LiveChat'),
  replayScriptUrl: setting('REPLAY_SCRIPT_URL'),

  paypalClientId: setting('PAYPAL_CLIENT_ID'),
  paypalScriptUrl: setting('PAYPAL_SCRIPT_URL', 'https://www.paypal.com/sdk/js'),
  /** Where customers can transfer money by hand; texts show it. */
  bankAccountName: setting('BANK_ACCOUNT_NAME', 'Halvex'),
  bankAccountNumber: setting('BANK_ACCOUNT_NUMBER', '000123456789'),
  bankBranchCode: setting('BANK_BRANCH_CODE', 'HALV0000001'),

  /** What the affiliate programme pays for a sale, in US dollars. */
  affiliateCommission: Number(setting('AFFILIATE_COMMISSION', '100')),

  /** Where the ready CD images lie. */
  imageHost: setting('IMAGE_HOST', 'mirror.halvex.example'),

  supportEmail: setting('SUPPORT_EMAIL', 'support@halvex.example'),
  /** Where customers write about their bills; texts show it. */
  billingEmail: setting('BILLING_EMAIL', 'billing@halvex.example'),
}
