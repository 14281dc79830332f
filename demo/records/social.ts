import type { AlertRecord } from '@app/features/social/alerts/alerts.models';
import type { ChatMessageRecord, ChatRecord } from '@app/features/social/chat/chat.models';
import type {
  CommentRecord,
  FeedModuleRecord,
  PostRecord,
} from '@app/features/social/feed/feed.models';
import type {
  MeetingPlaceRecord,
  MeetingRecord,
  MeetingRevisionRecord,
} from '@app/features/social/meetings/meetings.models';
import type { NoteRecord } from '@app/features/social/notes/notes.models';
import type { SocialMediaModuleRecord } from '@app/features/social/social-media/social-media.models';
import { person } from './people';

export function post(given: Partial<PostRecord> = {}): PostRecord {
  return {
    app: 'demo',
    id: 25,
    module: 36,
    author: person(),
    text: 'Hello',
    created: '2027-05-05T09:00:00Z',
    likes: [],
    comments: [],
    moderation: 'accepted',
    is_visible: true,
    ...given,
  };
}

export function comment(given: Partial<CommentRecord> = {}): CommentRecord {
  return {
    app: 'demo',
    id: 70,
    module: 36,
    feed_post: 25,
    author: person(),
    text: 'Hi',
    created: '2027-05-05T09:10:00Z',
    likes: [],
    moderation: 'accepted',
    ...given,
  };
}

export function feedModule(given: Partial<FeedModuleRecord> = {}): FeedModuleRecord {
  return {
    id: 131,
    module: 36,
    moderated: false,
    comments_moderated: false,
    ...given,
  };
}

export function alert(given: Partial<AlertRecord> = {}): AlertRecord {
  return {
    app: 'demo',
    id: 1,
    title: 'Lunch',
    description: 'Hall 2',
    description_rich: null,
    start: '2027-05-05T11:00:00Z',
    alert_type: 'popup',
    groups: [],
    ...given,
  };
}

export function chat(given: Partial<ChatRecord> = {}): ChatRecord {
  return { app: 'demo', id: 40, peers: [5, 9], r_last_message: null, ...given };
}

export function chatMessage(given: Partial<ChatMessageRecord> = {}): ChatMessageRecord {
  return {
    app: 'demo',
    id: 400,
    chat: 40,
    sender: 9,
    text: 'Hi',
    created: '2027-05-05T09:00:00Z',
    read_by: [9],
    ...given,
  };
}

export function meeting(given: Partial<MeetingRecord> = {}): MeetingRecord {
  return {
    app: 'demo',
    id: 50,
    title: 'Coffee',
    created_by: 5,
    selected_revision: 60,
    cancelled: false,
    participants: [5, 9],
    ...given,
  };
}

export function meetingRevision(given: Partial<MeetingRevisionRecord> = {}): MeetingRevisionRecord {
  return {
    id: 60,
    meeting_proposal: 50,
    participants: [5, 9],
    accepted_by: [5],
    start: '2027-05-05T13:00:00Z',
    end: '2027-05-05T13:30:00Z',
    location: 3,
    custom_location: '',
    message: '',
    proposed_by: 5,
    ...given,
  };
}

export function meetingPlace(given: Partial<MeetingPlaceRecord> = {}): MeetingPlaceRecord {
  return {
    app: 'demo',
    id: 3,
    location: null,
    custom_location: 'Coffee bar',
    available_times: [
      { start: '2027-05-05T08:00:00Z', end: '2027-05-05T20:00:00Z', duration: 30, capacity: 1 },
    ],
    ...given,
  };
}

export function note(given: Partial<NoteRecord> = {}): NoteRecord {
  return {
    app: 'demo',
    id: 81,
    user: 'ann',
    title: 'To do',
    body: '',
    images: [],
    created: '2027-05-05T09:00:00Z',
    ...given,
  };
}

export function socialMediaModule(
  given: Partial<SocialMediaModuleRecord> = {},
): SocialMediaModuleRecord {
  return {
    app: 'demo',
    id: 16,
    module: 16,
    facebook_username: '',
    twitter_username: '',
    snapchat_username: '',
    youtube_username: '',
    linkedin: '',
    instagram_username: '',
    twitter_hashtags: [],
    ...given,
  };
}
