import { Injectable } from '@angular/core';

interface Context {
  /** The URL name of the event that is being started, or on show. */
  app: string;
}

/** Named values of this run. */
@Injectable({ providedIn: 'root' })
export class ContextService {
  private readonly values: Partial<Context> = {};

  setKey<K extends keyof Context>(name: K, value: Context[K]): void {
    this.values[name] = value;
  }

  getKey<K extends keyof Context>(name: K): Context[K] | undefined {
    return this.values[name];
  }
}
