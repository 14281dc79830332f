import { drawings } from './drawings';

/**
 * `<tx-icon name="home">` in both component layers. The icons that screens always need are in the page;
 * any other name, as organisers choose them, is a file that the browser fetches when it is first shown.
 */
class IconElement extends HTMLElement {
  static readonly observedAttributes = ['name'];

  connectedCallback(): void {
    this.setAttribute('aria-hidden', 'true');
  }

  attributeChangedCallback(_attribute: string, _before: string | null, name: string | null): void {
    this.replaceChildren();
    this.removeAttribute('style');
    if (!name || !/^\w+$/.test(name)) return;
    const drawing = drawn(name);
    if (drawing) {
      this.append(drawing.cloneNode(true));
    } else {
      this.style.background = 'currentColor';
      this.style.webkitMask = `url("assets/icons/${name}.svg") center / contain no-repeat`;
    }
  }
}

const parsed = new Map<string, DocumentFragment>();

/** Read once: long lists show the same icon hundreds of times. */
function drawn(name: string): DocumentFragment | undefined {
  const known = parsed.get(name);
  const drawing = drawings[name];
  if (known || !drawing) return known;
  const template = document.createElement('template');
  template.innerHTML = drawing;
  parsed.set(name, template.content);
  return template.content;
}

customElements.define('tx-icon', IconElement);
