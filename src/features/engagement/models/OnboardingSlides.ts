import { AppCollection, AppModel } from '#framework';

export interface SlideText {
  /** "1", "2" or "3". */
  page: string;
  /** Both are markup. */
  title: string;
  subtitle: string;
}

export class OnboardingSlide extends AppModel<SlideText> {
  preinitialize() {
    this.idAttribute = 'page';
  }
}

/** The retailer's own words for the slides that a new shopper sees. */
export class OnboardingSlides extends AppCollection<OnboardingSlide> {
  preinitialize() {
    this.model = OnboardingSlide;
  }

  url() {
    return `${this.composeBaseURL()}/onBoarding`;
  }

  parse({ onBoardingList }: { onBoardingList?: object[] }) {
    return Array.isArray(onBoardingList) ? onBoardingList : [];
  }

  comparator(slide: OnboardingSlide) {
    return slide.get('page');
  }
}
