/** Why a control panel doesn't run on the server, by the panel's code. The texts contain HTML. */
const warnings: Record<string, string | undefined> = {
  cp: 'cPanel is not supported by your operating system. To use this control panel you should reinstall <b>&quot;CentOS 7 Cpanel&quot; or &quot;CentOS&quot;</b> operating system.',
  da: 'Direct Admin does not support your VPS operating system. To use this control panel you should reinstall <b>&quot;Linux&quot;</b> operating system.',
  pp: 'Plesk is not support your VPS operating system. To use this control panel you should reinstall <b>&quot;Windows&quot;</b> operating system.',
}

export const controlPanelWarning = (code: string) => warnings[code] ?? ''
