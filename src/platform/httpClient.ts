/** The phone's own HTTP client. It can show the server a certificate of the app; no browser can. */
export interface HttpClient {
  /** Reads a file, such as a picture. It shows no certificate for that. */
  get(url: string): Promise<Blob>;
  /** Sends form fields. Every answer counts as one: the status 0 is a lost connection. */
  post(
    url: string,
    fields: Record<string, string | null | undefined>,
    headers: Record<string, string>,
  ): Promise<{ status: number; text: string }>;
  /** Takes a PKCS #12 file. */
  setClientCertificate(file: ArrayBuffer, password: string): Promise<void>;
}
