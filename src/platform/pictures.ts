// What a browser needs to take a picture, loaded at once: after a pause it would open no file.
export { choose } from './actionSheet';
export { getPicture } from './camera';
export { crop } from './cropper';
