import { Configurable } from '@app/kit';

declare module '@app/kit' {
  interface Services {
    $txProgressiveLoading: ProgressiveLoading;
    $txProgressiveLoadingProvider: ProgressiveLoadingProvider;
  }
}

/** A size in which pictures are loaded, and the classes of an element that shows one of that size. */
export interface Profile {
  name: string;
  opts: { width?: number; height?: number; classes?: string[] };
}

export interface ProgressiveLoading {
  getProfiles(): readonly Profile[];
  isEnabled(): boolean;
}

/** The sizes in which pictures are loaded one after the other: name them from small to large. */
@Configurable('$txProgressiveLoading')
export class ProgressiveLoadingProvider {
  private readonly profiles: Profile[] = [];
  private enabled = false;

  enableProgressiveLoading(enabled: boolean): this {
    this.enabled = enabled;
    return this;
  }

  profile(name: string, opts: Profile['opts'] = {}): this {
    this.profiles.push({ name, opts });
    return this;
  }

  $get(): ProgressiveLoading {
    return { getProfiles: () => this.profiles, isEnabled: () => this.enabled };
  }
}
