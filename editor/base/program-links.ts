// The program's own pages on the web: settings of the build. What has no address is offered nowhere.
import { byId } from './window/elements';

const { VITE_SITE, VITE_SUPPORT_MAIL, VITE_VIDEO_SITE, VITE_DONATION_SITE } = import.meta.env;

const page = (address: string | undefined, path = ''): string => (address ? `https://${address}${path}` : '');

/** A page of the program's own site; "" when there is no site. */
export const sitePage = (path: string): string => page(VITE_SITE, path);

export const PROGRAM_LINKS = {
  support: VITE_SUPPORT_MAIL ? `mailto:${VITE_SUPPORT_MAIL}` : '',
  videos: page(VITE_VIDEO_SITE),
  donation: page(VITE_DONATION_SITE),
};

/** For sentences that speak of an address. */
export const showWith = (address: string, id: string): void => void (byId(id).hidden = !address);

/** Links without an address stay hidden. */
export function setLink(id: string, address: string): void {
  if (address) byId<HTMLAnchorElement>(id).href = address;
}
