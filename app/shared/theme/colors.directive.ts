import { Directive, inject } from '@app/kit';

/**
 * `tx-colors="{ background: 'primary', color: 'accent-700' }"`: colours of the event's palettes, as
 * name, shade and opacity ("primary--0.5"). For what organisers colour; all else uses the tokens.
 */
@Directive({ selector: 'txColors' })
export class TxColorsDirective {
  private readonly theme = inject('$txTheme');
  private readonly style = inject('$element')[0]!.style;

  constructor() {
    const scope = inject('$scope');
    const expression = inject('$attrs')['txColors'] as string;
    const paint = () => this.paint(scope.$eval(expression));
    scope.$watch(expression, paint, true);
    scope.$watch(() => this.theme.getThemeName(), paint);
  }

  private paint(colors: Record<string, string> = {}): void {
    for (const property of ['color', 'background-color', 'background', 'border-top-color']) {
      this.style.removeProperty(property);
    }
    for (const [property, color] of Object.entries(colors)) {
      const [palette = '', hue, opacity] = color.split('-');
      const { value = '', contrast = '' } = this.theme.getColor(palette, hue || '500', opacity);
      this.style.setProperty(property, value);
      if (property === 'background') this.style.setProperty('color', contrast);
    }
  }
}
