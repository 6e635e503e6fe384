// Which addresses may leave the program for the user's own browser or mail program.

/** Addresses without "https://www.", of which the domain counts; one that is not set lets nothing through. */
export interface LinkSettings {
  site?: string;
  videoSite?: string;
  donationSite?: string;
}

const escape = (address: string) => address.split('/')[0].replace(/[^\w-]/g, '\\$&');

export function allowedLinks({ site, videoSite, donationSite }: LinkSettings): RegExp[] {
  const pages = (domain: string | undefined, www = '(www\\.)?') =>
    domain ? [new RegExp(`^https://${www}${escape(domain)}(/|$)`, 'i')] : [];
  // No "?": a query part could fill in the letter's text and attachments.
  const letters = site ? [new RegExp(`^mailto:[^\\s?@]+@${escape(site)}$`, 'i')] : [];
  return [...pages(site), ...pages(videoSite), ...pages(donationSite, ''), ...letters];
}

/** The build's settings: environment variables or lines of the file `.env` while the program is built. */
const ZEWNETRZNE_OK = allowedLinks({
  site: import.meta.env.VITE_SITE,
  videoSite: import.meta.env.VITE_VIDEO_SITE,
  donationSite: import.meta.env.VITE_DONATION_SITE,
});

export function mayOpen(url: string, allowed = ZEWNETRZNE_OK): boolean {
  return allowed.some((pattern) => pattern.test(url));
}
