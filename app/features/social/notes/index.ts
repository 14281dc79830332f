// What other features use of notes.
export { NotesService } from './notes.service';
