import { angular, Configurable, configure, inject, type ServiceName } from '@app/kit';

declare module '@app/kit' {
  interface Services {
    $txSocialMediaParser: { get(site: string): SocialMediaParser | undefined };
    $txSocialMediaParserProvider: SocialMediaParserProvider;
  }
}

/** Reads what people write as their account on one network: its name or its address. */
export interface SocialMediaParser {
  toUrl(text: string): string;
  toUsername(text: string): string | undefined;
}

type Source = ServiceName | (() => Partial<SocialMediaParser>);

const asWritten: SocialMediaParser = { toUrl: (text) => text, toUsername: (text) => text };

@Configurable('$txSocialMediaParser')
export class SocialMediaParserProvider {
  private readonly sources = new Map<string, Source>();

  /** `site` in lower case; its parser is a service's name, or a function that makes one with `inject()`. */
  parser(site: string, source: Source): this {
    this.sources.set(site, source);
    return this;
  }

  $get(): { get(site: string): SocialMediaParser | undefined } {
    const $injector = inject('$injector');
    const parsers = new Map<string, SocialMediaParser>();
    const make = (source: Source) =>
      typeof source === 'string' ? $injector.get<Partial<SocialMediaParser>>(source) : source();
    return {
      get: (site) => {
        const source = this.sources.get(site);
        if (source && !parsers.has(site)) parsers.set(site, { ...asWritten, ...make(source) });
        return parsers.get(site);
      },
    };
  }
}

export const parsersModule = angular.module('tarvix.components.social-media.parsers', []);

// The parser itself comes with the first screen that shows such links.
configure(parsersModule, () =>
  inject('$txSocialMediaParserProvider').parser('twitter', '$txTwitterParser'),
);
