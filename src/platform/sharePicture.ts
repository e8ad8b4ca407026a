/** Sends a picture that only the app has. A browser that can't do so saves it. */
export async function sharePicture(address: string, title = 'Zelvaro') {
  const [start, data = ''] = address.split(',');
  const type = start!.match(/image\/\w+/)?.[0];
  const name = `${title}.${type?.replace('image/', '')}`;
  const file = new File([Uint8Array.from(atob(data), byte => byte.charCodeAt(0))], name, { type });
  const content = { title, files: [file] };
  if (navigator.canShare?.(content)) return navigator.share(content);
  const link = document.createElement('a');
  link.href = address;
  link.download = name;
  link.click();
}
