import { TinyColor } from '@ctrl/tinycolor';
import { Injectable } from '@app/kit';

declare module '@app/kit' {
  interface Services {
    $txColors: ContrastService;
  }
}

/** Which text can be read on a colour. */
@Injectable('$txColors')
export class ContrastService {
  isLight(color: string): boolean {
    return new TinyColor(color).isLight();
  }

  getContrast(color: string): string {
    return this.isLight(color) ? 'rgba(0, 0, 0, 0.87)' : 'rgba(255, 255, 255, 0.87)';
  }
}
