import { AppModel } from '#framework';
import { platform } from '#platform';

/** A picture that the phone's own HTTP client fetches: an iPhone's web view doesn't get all of them. */
export class ImageXHR extends AppModel {
  private address: string;

  constructor(attributes: object | undefined, { url }: { url: string }) {
    super(attributes);
    this.address = url;
  }

  url() {
    return this.address;
  }

  /** Asks once. */
  load(onSuccess: (picture: Blob) => void, onFailure: (failure: unknown) => void = () => {}) {
    platform.httpClient!.get(this.url()).then(onSuccess, onFailure);
  }
}
