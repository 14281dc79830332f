// What the notes' states show: loaded when the first of them is opened.
import './note/note-header.component';
import './note/note.component';
import './user-notes/user-notes.component';
