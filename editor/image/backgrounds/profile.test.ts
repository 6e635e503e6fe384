import { expect, test } from 'vitest';
import { _los, profil } from './profile';

test('saved landscapes keep their shapes', () => {
  const random = _los(3);
  const numbers = [random(), random(), random()];
  [0.265147376, 0.404679859, 0.462975915].forEach((value, i) => expect(numbers[i]).toBeCloseTo(value, 8));
  const mountains = profil({ shape: 'mountains', waves: 3, seed: 7 });
  [0.400254, 0.252922, 0.37446, 0.078717, 0.145671].forEach((height, i) =>
    expect(mountains(i / 4)).toBeCloseTo(height, 5),
  );
});

test('a shape of a file that nobody knows is a straight line, and numbers out of reach are held', () => {
  expect(profil({ shape: 'constructor' })(0.3)).toBe(0);
  const heights = (waves: unknown) => [0, 0.1, 0.7].map(profil({ shape: 'forest', waves: waves as number }));
  expect(heights(400)).toEqual(heights(24));
  expect(heights('many')).toEqual(heights(3));
});
