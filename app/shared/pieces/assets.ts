import { Configurable, Directive, inject } from '@app/kit';

declare module '@app/kit' {
  interface Services {
    $txAsset: { get(name: string): string | undefined };
    $txAssetProvider: AssetProvider;
  }
}

/** Addresses of pictures by name, so that a build may put others in their place. */
@Configurable('$txAsset')
export class AssetProvider {
  private readonly assets = new Map<string, string>();

  asset(name: string, value: string): this {
    if (!name) throw new Error('Must provide a name for new asset!');
    this.assets.set(name, value);
    return this;
  }

  $get() {
    return { get: (name: string) => this.assets.get(name) };
  }
}

/** `<img tx-asset="logo">` */
@Directive({ selector: 'txAsset' })
export class AssetDirective {
  constructor() {
    const assets = inject('$txAsset');
    const element = inject('$element');
    inject('$attrs').$observe('txAsset', (name?: string) => {
      element.attr('src', (name && assets.get(name)) ?? '');
    });
  }
}
