// A question to the user in a box over the window.
import type { Question } from '../types';
import './ask.css';

function add(parent: Element, tag: string, className: string, text = ''): HTMLElement {
  const element = document.createElement(tag);
  element.className = className;
  element.textContent = text;
  parent.append(element);
  return element;
}

/** Up to the first question or the end of the line; quoted names may hold question marks. */
const HEADLINE = /^(?:„[^”\n]*”|“[^”\n]*”|«[^»\n]*»|[^?\n])*(?:\?(?=\s)|.*)/;

/** The editor below takes no files while the question stands. */
function refuse(event: DragEvent): void {
  event.preventDefault();
  event.dataTransfer!.dropEffect = 'none';
}

/** The number of the chosen button. */
export function ask({ message, detail, buttons, cancel }: Question): Promise<number> {
  const box = document.createElement('dialog');
  box.className = 'ask-box';
  if (cancel === undefined) box.setAttribute('closedby', 'none');
  const [headline] = HEADLINE.exec(message)!;
  add(box, 'p', 'ask-message', headline);
  for (const text of [message.slice(headline.length).trim(), detail])
    if (text) add(box, 'p', 'ask-detail', text);
  const row = add(box, 'div', 'ask-buttons');

  return new Promise((resolve) => {
    let answer = cancel ?? 0;
    buttons.forEach((caption, i) => {
      const button = add(row, 'button', i === 0 ? 'btn primary' : 'btn', caption);
      button.autofocus = i === 0;
      button.addEventListener('click', () => {
        answer = i;
        box.close();
      });
    });
    // A key that is still held from before the question is no answer to it.
    box.addEventListener('keydown', (event) => event.repeat && event.preventDefault());
    // The editor's own keys rest.
    for (const name of ['keydown', 'paste']) box.addEventListener(name, (event) => event.stopPropagation());
    box.addEventListener('dragover', refuse);
    box.addEventListener('drop', refuse);
    box.addEventListener('close', () => {
      box.remove();
      resolve(answer);
    });
    document.body.append(box);
    box.showModal();
  });
}
