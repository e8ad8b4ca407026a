export { BirthDateCheckModalPage } from './views/BirthDateCheckModalPage';
export { ChangePasswordPage } from './views/ChangePasswordPage';
export { ChangeTempPasswordModalView } from './views/ChangeTempPasswordModalView';
export { createConsent } from './views/createConsent';
export { FormSignUpView } from './views/FormSignUpView';
export { PassForgottenPage } from './views/PassForgottenPage';
export { RequestPasswordModalView } from './views/RequestPasswordModalView';
export { SignInModalView } from './views/SignInModalView';
