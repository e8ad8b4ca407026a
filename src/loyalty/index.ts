export { ZelvaroCardModalView } from './views/ZelvaroCardModalView';
