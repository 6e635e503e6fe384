import { expect, test, vi } from 'vitest';
import { figure } from '../../../tests/looks/figure';
import { pixels } from '../../../tests/page/pixels';
import { openModel, SIDE } from './model';

test('the model finds a person, and says so when a reset of the graphics card has made it blind', async () => {
  const getContext = vi.spyOn(HTMLCanvasElement.prototype, 'getContext');
  const findPeople = await openModel();
  const card = getContext.mock.results
    .map(({ value }) => value)
    .find((g) => g instanceof WebGL2RenderingContext);
  getContext.mockRestore();

  const g = Object.assign(document.createElement('canvas'), { width: SIDE, height: SIDE }).getContext('2d')!;
  g.drawImage(figure('#8090a0'), 0, 0, SIDE, SIDE);
  const scene = g.getImageData(0, 0, SIDE, SIDE);
  const mask = pixels(await findPeople(scene), SIDE, SIDE);
  const sureness = (x: number, y: number) => mask[(y * SIDE + x) * 4 + 3];
  expect([sureness(10, 10), sureness(240, 100), sureness(128, 100), sureness(128, 240)]).toEqual([
    0, 0, 255, 255,
  ]);

  card!.getExtension('WEBGL_lose_context')!.loseContext();
  await expect(findPeople(scene)).rejects.toThrow('graphics card');
});
