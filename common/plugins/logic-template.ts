// The script that a widget of the user's own begins with.
import type { Lang } from '../bridge';

const HEAD: Record<Lang, string> = {
  pl: `
Logika widżetu. Działa w zamkniętej piaskownicy: nie ma dostępu do plików, sieci ani programu.
To, co zwraca frame, pojawia się w edytorze widżetu jako źródła „logic.nazwa”.

W obiekcie f są:
  f.time, f.timeLeft      sekundy od początku i do końca widżetu
  f.progress, f.dur       postęp od 0 do 1 i długość w sekundach
  f.params                ustawienia widżetu, np. f.params.tytul
  f.events('klucz')       zdarzenia: { list, count, last, since }
  f.w, f.h                szerokość i wysokość widżetu w pikselach
  f.cache                 to, co zwróciło prepare
  f.ease(p, 'ease-out')   krzywa dla postępu od 0 do 1
  f.fmt(liczba, { decimals: 1, thousands: ' ', suffix: ' km' })
  f.fmt(sekundy, { time: 'mm:ss' })
  f.lerp(a, b, t), f.clamp(v, min, max), f.mix('#ff0000', '#0000ff', t)
  f.rand(ziarno)          funkcja losująca od 0 do 1, zawsze tak samo`,
  en: `
Logic of a widget. It runs in a closed sandbox, without access to files, the network or the program.
What frame returns appears in the widget editor as sources named "logic.name".

The object f has:
  f.time, f.timeLeft      seconds from the widget's start and to its end
  f.progress, f.dur       progress from 0 to 1, and the length in seconds
  f.params                the widget's settings, such as f.params.title
  f.events('key')         events: { list, count, last, since }
  f.w, f.h                width and height of the widget in pixels
  f.cache                 what prepare returned
  f.ease(p, 'ease-out')   a curve for progress from 0 to 1
  f.fmt(number, { decimals: 1, thousands: ' ', suffix: ' km' })
  f.fmt(seconds, { time: 'mm:ss' })
  f.lerp(a, b, t), f.clamp(v, min, max), f.mix('#ff0000', '#0000ff', t)
  f.rand(seed)            a function giving random numbers from 0 to 1, always the same ones`,
  es: `
Lógica de un widget. Se ejecuta en un entorno cerrado, sin acceso a archivos, a la red ni al programa.
Lo que devuelve frame aparece en el editor de widgets como fuentes «logic.nombre».

El objeto f tiene:
  f.time, f.timeLeft      segundos desde el inicio y hasta el final del widget
  f.progress, f.dur       progreso de 0 a 1 y duración en segundos
  f.params                ajustes del widget, por ejemplo f.params.titulo
  f.events('clave')       eventos: { list, count, last, since }
  f.w, f.h                ancho y alto del widget en píxeles
  f.cache                 lo que devolvió prepare
  f.ease(p, 'ease-out')   una curva para el progreso de 0 a 1
  f.fmt(numero, { decimals: 1, thousands: ' ', suffix: ' km' })
  f.fmt(segundos, { time: 'mm:ss' })
  f.lerp(a, b, t), f.clamp(v, min, max), f.mix('#ff0000', '#0000ff', t)
  f.rand(semilla)         una función de números al azar de 0 a 1, siempre los mismos`,
};

const BODY = `export default {
  outputs: { tekst: 'text', wartosc: 'number' },

  prepare(f) {
    return {};
  },

  frame(f) {
    return {
      tekst: f.fmt(f.progress * 100, { decimals: 0, suffix: '%' }),
      wartosc: f.ease(f.progress, 'ease-out'),
    };
  },

  // draw(g, f) {
  //   g.circle(f.w / 2, f.h / 2, 40 + 20 * Math.sin(4 * f.time), { fill: '#00d5b0' });
  // },
};
`;

export const logicTemplate = (lang: Lang): string => `/*${HEAD[lang]}\n*/\n${BODY}`;
