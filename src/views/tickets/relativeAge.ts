const units = [
  { sign: 'd', seconds: 86_400 },
  { sign: 'h', seconds: 3600 },
  { sign: 'm', seconds: 60 },
]

/** How long ago a moment was that is given in seconds since 1970. A clock that runs slow makes nothing of the future. */
export function relativeAge(moment: number): string {
  const age = Math.max(0, Math.floor((Date.now() - moment * 1000) / 1000))
  const unit = units.find(({ seconds }) => age >= seconds) ?? { sign: 's', seconds: 1 }
  return `${Math.floor(age / unit.seconds)}${unit.sign} ago`
}
