import './cameraPicture.css';

/** Shows what the camera sees behind the page. Answers nothing where there is none to be used. */
export async function startCamera() {
  const picture = document.createElement('video');
  picture.className = 'camera-picture';
  picture.muted = true; // Only then may it play without a tap,
  picture.playsInline = true; // and only then does an iPhone leave it on the page.
  try {
    picture.srcObject = await navigator.mediaDevices.getUserMedia({
      video: { facingMode: 'environment', width: { ideal: 1280 } },
    });
  } catch {
    return undefined;
  }
  document.body.prepend(picture);
  await picture.play();
  return picture;
}

export function stopCamera(picture: HTMLVideoElement) {
  for (const track of (picture.srcObject as MediaStream).getTracks()) track.stop();
  picture.srcObject = null;
  picture.remove();
}
