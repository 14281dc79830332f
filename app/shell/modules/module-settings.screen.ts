import type { Observable } from 'rxjs';
import { lifetime } from '@app/kit';

/** A screen that shows the newest settings of its module. They come as `settings` from its state. */
export abstract class ModuleSettingsScreen<R> {
  settings!: Observable<R>;
  latest?: R;
  hasFailed = false;
  private readonly life = lifetime();

  $onInit(): void {
    this.life.follow(
      this.settings,
      (record) => this.show(record),
      () => (this.hasFailed = true),
    );
  }

  protected show(record: R): void {
    this.latest = record;
  }
}
