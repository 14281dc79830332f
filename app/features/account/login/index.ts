export { PasswordPromptDialogService } from './password-prompt/password-prompt-dialog.service';
