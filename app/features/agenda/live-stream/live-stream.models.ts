import type { DateTimeText } from '@app/data/record';
import { sizedImage } from '@app/shared/images/sized-image';

export const StreamStatus = {
  /** Its source is there, but nothing is on the air yet. */
  Connected: 'connected',
  Active: 'active',
  Disconnected: 'disconnected',
  Idle: 'idle',
} as const;
export type StreamStatus = (typeof StreamStatus)[keyof typeof StreamStatus];

/** No cache keeps streams: the screens that show them do. */
export interface LiveStream {
  id: number;
  title: string;
  /** Rich text. */
  description?: string;
  start?: DateTimeText;
  status: StreamStatus;
  /** It is over, and can be watched again. */
  complete: boolean;
  poster?: string | null;
  agenda_session?: { id: number } | null;
}

export interface LiveStreamModuleSettings {
  module: number;
  /** Stream ids in the order in which they are shown. */
  streams: number[];
}

/** The messages that tell of changes. */
export const AblyEventType = {
  StreamUpdate: 'livestream.update',
  StreamModuleUpdate: 'livestreammodule.update',
} as const;

export function isPlayable({ status, complete }: LiveStream): boolean {
  return status === StreamStatus.Active || complete;
}

/** The stream's still picture in the one size in which all screens show it. */
export function sizedPoster({ poster }: Pick<LiveStream, 'poster'>): string {
  return sizedImage(poster, 744, 220);
}
