import { action, module, widgetColumn, widgetRow } from '@demo/records';
import { inject } from '@app/kit';
import '@app/shell/analytics/analytics-node';
import '@app/shell/analytics/analytics.directive';
import { Module } from '@app/shell/modules/modules.models';
import { eventLayer } from '@app/testing/event-layer';
import './widget-module/widget-module.component';
import { $txWidgetColumn, $txWidgetRow } from './widget.models';

const ROWS = 'apps/demo/modules/10/widget/rows/';
const COLUMNS = 'apps/demo/widget-cols/?module=10';

describe('a screen of tiles', () => {
  const onClickAction = vi.fn();

  function open(answers: Record<string, unknown>) {
    const layer = eventLayer({
      answers,
      fakes: { $txActionsService: { onClickAction }, $log: { ...console, log: () => undefined } },
      params: { id: '10' },
    });
    const [Row, Column] = layer.run(() => [inject($txWidgetRow), inject($txWidgetColumn)] as const);
    const render = () =>
      layer.render('<tx-module record="module"><tx-widget-module></tx-widget-module></tx-module>', {
        module: module({ id: 10 }),
      }).host;
    const texts = (host: Element) =>
      [...host.querySelectorAll('tx-widget-row')].map((row) =>
        [...row.querySelectorAll('.caption')].map(({ textContent }) => textContent),
      );
    return { ...layer, Row, Column, render, texts };
  }

  it('shows what is known at once, in order, then what the server answers', async () => {
    const { Row, Column, render, texts, sent, settle } = open({
      [ROWS]: [widgetRow({ uuid: 'c', order: 1, height: '30' })],
      [COLUMNS]: [widgetColumn({ uuid: '5', row: 'c', overlay_text: 'new' })],
    });
    Row.cache.push([
      widgetRow({ uuid: 'b', order: 2 }),
      widgetRow({ uuid: 'a', order: 2 }),
      widgetRow({ uuid: 'x', widget: 11 }),
    ]);
    Column.cache.push([
      widgetColumn({ uuid: '1', row: 'b', order: 2, overlay_text: 'second' }),
      widgetColumn({ uuid: '2', row: 'b', order: 1, overlay_text: 'first' }),
      widgetColumn({ uuid: '3', row: 'x', overlay_text: 'elsewhere' }),
    ]);
    const host = render();
    expect(texts(host)).toEqual([['first', 'second'], []]);
    expect(sent).toEqual([ROWS, COLUMNS]);
    await settle();
    expect(texts(host)).toEqual([['new'], ['first', 'second'], []]);
    expect(host.querySelector('.widget-row-30')).toBeTruthy();
  });

  it('waits for the tiles, and then for none', async () => {
    const { render, settle } = open({ [ROWS]: [], [COLUMNS]: [] });
    const host = render();
    expect(host.querySelector('[role=status]')).toBeTruthy();
    await settle();
    expect(host.querySelector('[role=status], tx-widget-row')).toBeNull();
    expect(host.querySelector('tx-app-banner-ad')).toBeTruthy();
  });

  it('runs the actions of a tapped tile', () => {
    const { Row, Column, render, run } = open({});
    const actions = [action()];
    Row.cache.push(widgetRow({ uuid: 'a' }));
    run(() => inject(Module)).cache.push(module({ id: 12, name: 'Agenda' }));
    Column.cache.push([
      widgetColumn({ uuid: '1', row: 'a', overlay_text: '', actions }),
      widgetColumn({ uuid: '2', row: 'a', order: 2 }),
    ]);
    const buttons = render().querySelectorAll('button');
    expect(buttons[0]!.getAttribute('aria-label')).toBe('Agenda');
    buttons[0]!.click();
    expect([buttons.length, onClickAction.mock.calls]).toEqual([1, [[actions]]]);
  });
});
