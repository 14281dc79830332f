import { Injectable } from '@app/kit';

declare module '@app/kit' {
  interface Services {
    $txPerformance: Performance;
  }
}

/** Android's web views stutter over animations. */
@Injectable('$txPerformance')
export class Performance {
  isAndroid(): boolean {
    return navigator.userAgent.toLowerCase().includes('android');
  }

  optimise(): void {
    if (this.isAndroid()) document.body.classList.add('tx-still');
  }
}
