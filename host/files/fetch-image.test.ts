import { createServer, type RequestListener, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { fetchImage, OBRAZ_Z_SIECI_MAX } from './fetch-image';

const answers: Record<string, RequestListener> = {
  '/images/zdj%C4%99cie.png/?size=2': (_, response) => {
    response.writeHead(200, { 'content-type': 'Image/PNG; charset=x' }).end('picture');
  },
  '/old': (_, response) => void response.writeHead(302, { location: '/100%' }).end(),
  '/100%': (_, response) => void response.end('moved'),
  '/': (_, response) => void response.end('root'),
  // Both never end: what fails must fail before.
  '/announced': (_, response) =>
    void response.writeHead(200, { 'content-length': OBRAZ_Z_SIECI_MAX + 1 }).flushHeaders(),
  '/endless': (_, response) => {
    const chunk = Buffer.alloc(1 << 20);
    const more = () => {
      while (response.write(chunk));
    };
    response.on('drain', more);
    more();
  },
};

let server: Server;
let origin: string;

beforeAll(async () => {
  server = createServer((request, response) => {
    const answer = answers[request.url!];
    if (answer) answer(request, response);
    else response.writeHead(404).end();
  });
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  origin = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
});

afterAll(() => {
  server.closeAllConnections();
  server.close();
});

test.each([
  ['/images/zdj%C4%99cie.png/?size=2', 'picture', 'image/png', 'zdjęcie.png'],
  // The name is that of the address which the user dragged.
  ['/old', 'moved', '', 'old'],
  ['/100%', 'moved', '', '100%'],
  ['/', 'root', '', ''],
])('fetches %s', async (path, content, type, name) => {
  const { data, ...facts } = await fetchImage({ url: origin + path });
  expect({ content: String(data), ...facts }).toEqual({ content, type, name });
});

test.each([
  ['no address', 'zły adres'],
  ['file:///etc/passwd', 'tylko http i https'],
  ['data:image/png;base64,AAAA', 'tylko http i https'],
  ['/gone', 'HTTP 404'],
  ['/announced', 'plik za duży'],
  ['/endless', 'plik za duży'],
])('refuses %s', async (url, reason) => {
  await expect(fetchImage({ url: url.startsWith('/') ? origin + url : url })).rejects.toThrow(
    new RegExp(`${reason}$`),
  );
});
