import { Component, inject } from '@app/kit';
import { hasScale } from '../answers';
import type { RatingPollRecord } from '../surveys.models';
import template from './poll-rating.component.html';

/** How wide the slider's handle is drawn: its middle marks the value. */
const HANDLE = 28;

/** A scale to slide on, or a row of stars. */
@Component({ selector: 'txPollRating', inputs: { ratingPoll: '<', answer: '=' }, template })
export class PollRatingComponent {
  ratingPoll!: RatingPollRecord;
  answer?: number;
  private readonly host = inject('$element')[0]!;

  /** Nothing where the scale is not known. */
  getStyle(): RatingPollRecord['style'] | undefined {
    if (!hasScale(this.ratingPoll)) return undefined;
    return this.ratingPoll.style === 'star' ? 'star' : 'slider';
  }

  getMin(): number {
    return Number(this.ratingPoll.min_value);
  }

  getMax(): number {
    return Number(this.ratingPoll.max_value);
  }

  getMinLabel(): string | undefined {
    return this.ratingPoll.min_label;
  }

  getMaxLabel(): string | undefined {
    return this.ratingPoll.max_label;
  }

  getMaxAsArray(): number[] {
    return Array.from({ length: this.getMax() }, (_, index) => index + 1);
  }

  isHighlighted(star: number): boolean {
    return star <= (this.answer ?? 0);
  }

  /** Nobody has touched the scale yet: its handle is hollow. */
  isEmpty(): boolean {
    return this.answer === undefined;
  }

  setModel(answer: number): void {
    this.answer = answer;
  }

  /**
   * Browsers tell of changes only, and phones may ignore what is not on the handle: each tap counts here. By touch a
   * scale gets no click, and a disabled one may still tell of the finger.
   */
  onTap({ clientX }: MouseEvent): void {
    const scale = this.host.querySelector('input')!;
    if (scale.matches(':disabled')) return;
    const { left, right, width } = scale.getBoundingClientRect();
    const isReversed = getComputedStyle(scale).direction === 'rtl';
    const place = (isReversed ? right - clientX : clientX - left) - HANDLE / 2;
    const part = Math.min(1, Math.max(0, place / (width - HANDLE)));
    this.setModel(this.getMin() + Math.round(part * (this.getMax() - this.getMin())));
  }

  /** The keys that move the handle take the lowest value, too. */
  onKey({ key }: KeyboardEvent): void {
    if (this.isEmpty() && /^(Arrow|Home|End|Page|Enter| )/.test(key)) this.setModel(this.getMin());
  }
}
