// The screens' own chunk: loaded when one of their states is first entered.
import './login-screen/login.component';
import './password-reset/password-reset.component';
import './verify-email/verify-email.component';
