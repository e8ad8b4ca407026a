/** Runs in a thread of its own: posts each hit to the collection of measurements. */

interface Hit {
  url?: string;
  payload: string;
}

self.onmessage = async ({ data }: MessageEvent<Hit>) => {
  try {
    self.postMessage({ response: await post(data), error: null });
  } catch (error) {
    self.postMessage({ error: String(error) });
  }
};

async function post({ url, payload }: Hit) {
  if (!url) throw new Error('Url not defined for Measurement Protocol');
  const response = await fetch(url, { method: 'POST', body: payload });
  if (!response.ok) throw new Error('Network response was not OK');
  return response.text();
}
