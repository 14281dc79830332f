import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of, Subject } from 'rxjs';
import { HttpClient } from '@app/data/requests/http-client';
import { MediaMenuComponent, type MediaMenuData } from './media-menu/media-menu.component';
import { MediaService, SourceType } from './media.service';
import { UploadService } from './upload.service';

const UUID = /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}-/;

describe('an upload', () => {
  const posts: { url: string; data: Record<string, unknown> }[] = [];

  function uploads() {
    const post = (url: string, data: Record<string, unknown>) => {
      posts.push({ url, data });
      if (url.endsWith('get-upload-url/'))
        return of({ url: 'https://store.test/', fields: { key: 'k', policy: 'p' } });
      return of({ app_image: { image_url: '/stored.png' } });
    };
    TestBed.configureTestingModule({ providers: [{ provide: HttpClient, useValue: { post } }] });
    return TestBed.inject(UploadService);
  }

  beforeEach(() => {
    posts.length = 0;
    globalThis.CONFIG = { API_URL: '/api/' } as typeof CONFIG;
  });

  it('puts the file into the store under a name of its own, then makes an image of it', async () => {
    const file = new File(['x'], 'my photo.png', { type: 'image/png' });
    expect(await firstValueFrom(uploads().image('demo', file))).toBe('/stored.png');

    const [form, store, image] = posts;
    const filename = form!.data['filename'] as string;
    expect(form!.url).toBe('/api/apps/demo/get-upload-url/');
    expect([UUID.test(filename), filename.replace(UUID, '')]).toEqual([true, 'my%20photo.png']);
    expect([store!.url, Object.keys(store!.data)]).toEqual([
      'https://store.test/',
      ['key', 'policy', 'file'],
    ]);
    expect(image).toEqual({
      url: '/api/apps/demo/images/from-temp-url/',
      data: { app: 'demo', url: `https://store.test/temp/${filename}`, name: 'unused' },
    });
  });

  it('names a file that has no name after the event, the time and its type', async () => {
    const service = uploads();
    await firstValueFrom(service.upload('demo', new File(['x'], '', { type: 'image/jpeg' })));
    expect((posts[0]!.data['filename'] as string).replace(UUID, '')).toMatch(/^demo-\d{13}\.jpeg$/);
  });
});

describe('the media menu', () => {
  const camera = { getPicture: vi.fn() };
  const image = vi.fn();
  const close = vi.fn();

  function open(data: Partial<MediaMenuData> = {}) {
    vi.stubGlobal('cordova', {});
    // The file plugin puts its own in the browser's place.
    vi.stubGlobal('File', class {});
    Object.assign(navigator, { camera });
    vi.stubGlobal(
      'resolveLocalFileSystemURL',
      (_uri: string, found: (entry: object) => void) =>
        void found({ file: (read: (content: Blob) => void) => read(new Blob(['x'])) }),
    );
    TestBed.configureTestingModule({
      providers: [{ provide: UploadService, useValue: { image } }],
    }).overrideComponent(MediaMenuComponent, { set: { template: '', styleUrl: undefined } });
    const menu = TestBed.createComponent(MediaMenuComponent);
    menu.componentRef.setInput('dialog', { close });
    menu.componentRef.setInput('data', { appName: 'demo', showLoading: false, ...data });
    const isLoading = () => firstValueFrom(TestBed.inject(MediaService).loading$);
    return { menu, isLoading };
  }

  beforeEach(() => vi.resetAllMocks());
  afterEach(() => vi.unstubAllGlobals());

  it('takes one picture at a time, uploads it and closes with its address', async () => {
    camera.getPicture.mockImplementation((done) => {
      done('file:///tmp/image.jpg?1');
      return { setPosition: () => undefined };
    });
    image.mockReturnValue(of('/stored.png'));
    const { menu, isLoading } = open({ cameraOptions: { targetWidth: 1200 } });
    menu.componentInstance.onGetImage(SourceType.Cam);
    menu.componentInstance.onGetImage(SourceType.Cam);
    menu.componentInstance.onCancel();
    await vi.waitFor(() => expect(close.mock.calls).toEqual([['/stored.png']]));
    expect(camera.getPicture).toHaveBeenCalledTimes(1);
    expect(camera.getPicture.mock.calls[0]![2]).toEqual({
      allowEdit: false,
      correctOrientation: true,
      destinationType: 1,
      quality: 60,
      targetWidth: 1200,
      sourceType: 1,
    });
    const file = image.mock.calls[0]![1] as File;
    expect(file).toBeInstanceOf(Blob);
    expect([file.name, file.type, file.size]).toEqual(['image.jpg', 'image/png', 1]);
    menu.destroy();
    expect(await isLoading()).toBe(true);
  });

  it('can be used again after a failure, which is reported', async () => {
    vi.useFakeTimers();
    camera.getPicture.mockImplementation((_done, fail) => fail('cancelled'));
    const { menu, isLoading } = open();
    menu.componentInstance.onGetImage(SourceType.Album);
    expect(await isLoading()).toBe(false);
    expect(() => vi.runAllTimers()).toThrow(
      'Error getting image: Unable to get picture: cancelled',
    );
    vi.useRealTimers();
    expect(close).not.toHaveBeenCalled();
  });

  it('closed during an upload, leaves the next menu free', async () => {
    camera.getPicture.mockImplementation((done) => done('file:///a.jpg'));
    const upload = new Subject<string>();
    image.mockReturnValue(upload);
    const { menu, isLoading } = open();
    menu.componentInstance.onGetImage(SourceType.Cam);
    await vi.waitFor(() => expect(image).toHaveBeenCalled());
    menu.destroy();
    expect([await isLoading(), upload.observed]).toEqual([false, false]);
  });
});
