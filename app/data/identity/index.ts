// All services of who is signed in, for the start: they are looked up by name, too.
import '../requests/tarvix-api';
import '../storage/storage.service';
import './anon-token.service';
import './auth-access.service';
import './auth-token.service';
import './auth.service';
import './language-interceptor';
import './passcode-token.service';
import './tos.service';
export { downloadingModule } from './download-token.service';
