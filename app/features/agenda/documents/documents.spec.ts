import { Subject } from 'rxjs';
import { Component, inject } from '@app/kit';
import { UrlHandlerService } from '@app/shell/links/url-handler.service';
import { eventLayer } from '@app/testing/event-layer';
import { document as record, documentModule } from '@demo/records';
import './documents-fetcher.service';
import { $txDocument, $txDocumentsModule, type ListedDocument } from './documents.models';
import './screens';

function library() {
  const answer = new Subject<ListedDocument[]>();
  const layer = eventLayer({
    fakes: { documentsApiService: { getDocuments: () => answer } },
    params: { id: '23' },
  });
  const [documents, settings] = layer.run(
    () => [inject($txDocument).cache, inject($txDocumentsModule).cache] as const,
  );
  return { ...layer, answer, documents, settings };
}

const NAMES = ':is(tx-documents-list-beta strong, .tx-empty)';

describe('a list of documents', () => {
  const all = [
    record({ id: 1, name: 'Agenda overview' }),
    record({ id: 2, name: 'Plan', available_languages: ['fr', 'en'] }),
    record({ id: 3, name: 'Programme', available_languages: ['fr'] }),
  ];

  it('shows what the attendee can read', () => {
    const { texts } = library().render(
      '<tx-app><tx-documents-list-beta documents="all"></tx-documents-list-beta></tx-app>',
      { all },
    );
    expect(texts(NAMES)).toEqual(['Agenda overview', 'Plan']);
  });

  it.each([
    [all, 'Papers'],
    [all.slice(2), undefined],
  ])('has a heading only above what the attendee can read', (documents, heading) => {
    const { host } = library().render(
      '<tx-app><tx-documents-section heading="Papers" documents="all"></tx-documents-section></tx-app>',
      { all: documents },
    );
    expect(host.querySelector('h2')?.textContent).toBe(heading);
  });

  it('draws their own picture, or the icon of their type', () => {
    const thumbnail = '/a.png';
    const documents = [
      record({ id: 1, icon_toggle: 'img', thumbnail }),
      record({ id: 2, icon_toggle: 'icon', thumbnail, mimetype: 'image/png' }),
      record({ id: 3, icon_toggle: 'img', thumbnail: null, mimetype: 'text/plain' }),
    ];
    const { host } = library().render(
      '<div><tx-document-icon ng-repeat="one in all" document="one"></tx-document-icon></div>',
      { all: documents },
    );
    const drawn = [...host.querySelectorAll<HTMLElement>('.tx-document-icon')].map(
      (icon) => icon.style.backgroundImage || icon.querySelector('tx-icon')!.getAttribute('name'),
    );
    expect(drawn).toEqual(['url("/a.png?d=128x128")', 'image', 'description']);
  });

  it('opens a link with what the link handler adds, never a script', () => {
    const { render, run } = library();
    const open = vi.spyOn(
      run(() => inject(UrlHandlerService)),
      'open',
    );
    open.mockReturnValue(false);
    const { host } = render(
      '<tx-app><tx-documents-list-beta documents="all"></tx-documents-list-beta></tx-app>',
      { all: [record({ id: 1, link: '/a.pdf' }), record({ id: 2, link: 'javascript:alert(1)' })] },
    );
    const [first, second] = host.querySelectorAll('a');
    const tap = new MouseEvent('click', { bubbles: true, cancelable: true });
    first!.querySelector('strong')!.dispatchEvent(tap);
    expect(open).toHaveBeenCalledExactlyOnceWith('/a.pdf');
    expect(tap.defaultPrevented).toBe(true);
    expect(second!.hasAttribute('href')).toBe(false);
  });
});

/** What the router does with the frame's child state. */
@Component({
  selector: 'uiView',
  template: '<tx-documents-module-list></tx-documents-module-list>',
})
export class ViewStandIn {}

describe('a module of documents', () => {
  function open(documentview: 'all' | 'specific' = 'specific') {
    const { answer, check, documents, render, settings, settle } = library();
    const { host, texts } = render(
      `<tx-app><tx-module record="{ id: 23 }"><tx-documents-module></tx-documents-module>
        </tx-module></tx-app>`,
    );
    expect(host.querySelector('tx-documents-module-list')).toBeNull();
    settings.push(documentModule({ documentview, documents: [1, 2, 2] }));
    check();
    const fill = () => {
      documents.push([
        record({ id: 1, name: 'plan b' }),
        record({ id: 2, name: 'Plan A' }),
        record({ id: 3, name: 'Paper' }),
      ]);
      check();
    };
    return { answer, fill, host, settle, shown: () => texts(NAMES) };
  }

  it('shows what is at hand until the server has answered', async () => {
    const { answer, fill, host, settle, shown } = open();
    expect(host.querySelector('.tx-progress')).not.toBeNull();
    fill();
    expect(host.querySelector('.tx-progress')).toBeNull();
    expect(shown()).toEqual(['Plan A', 'plan b']);
    answer.next([record({ id: 3, name: 'Paper' })]);
    await settle();
    fill();
    expect(shown()).toEqual(['Paper']);
  });

  it('keeps that when the server does not answer, and says so when there is nothing', async () => {
    const { answer, fill, host, settle, shown } = open('all');
    answer.error(new Error('offline'));
    await settle();
    expect(host.querySelector('[role=alert]')).not.toBeNull();
    fill();
    expect(host.querySelector('[role=alert]')).toBeNull();
    expect(shown()).toEqual(['Paper', 'Plan A', 'plan b']);
  });

  it('has settings that are found by either id, and creates none', () => {
    const { run, settings } = library();
    settings.push(documentModule({ id: 1, module: 23 }));
    expect(settings.single(23)!.id).toBe(23);
    expect(settings.query({ module: 23 })).toEqual([settings.single(23)]);
    const unnamed = new (run(() => inject($txDocumentsModule)))({ module: 23 });
    expect(() => unnamed.$save()).toThrow('Explicit DocumentsModule creation is not allowed!');
  });
});
