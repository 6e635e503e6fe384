// Takes the clock and chance away from logic: a film must show what its preview showed.

const blocked = (name: string) =>
  function refuse(): never {
    throw new Error(
      `${name} jest wyłączone w logice widżetu: ` +
        'wynik ma zależeć tylko od czasu i ustawień (losowość: f.rand(ziarno))',
    );
  };

export function block(): void {
  Math.random = blocked('Math.random');
  Object.assign(globalThis, { Date: Object.assign(blocked('Date'), { now: blocked('Date.now') }) });
}
