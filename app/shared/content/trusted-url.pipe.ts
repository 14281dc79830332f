import { inject, Pipe } from '@app/kit';
import { frameUrl } from '@app/data/requests/addresses';

/** `<iframe ng-src="{{ $ctrl.url | toTrustedUrl }}">`: an address that may not stand in a frame leaves it empty. */
@Pipe({ name: 'toTrustedUrl' })
export class TrustedUrlPipe {
  private readonly $sce = inject('$sce');

  transform(address?: string | null): unknown {
    return this.$sce.trustAsResourceUrl(frameUrl(address) ?? '');
  }
}
