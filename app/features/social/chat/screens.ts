// What the chats' states show: loaded when the first of them is opened.
import './chat-list/user-chat-list.component';
import './chat/chat.component';
