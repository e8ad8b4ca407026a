import { NavigationView, type NavigationViewOptions } from '#framework';
import { getColorFromCategoryId } from '../colors';
import { statusbar } from '../services/statusbar';
import './AppNavigationView.css';

/** Knows every way to write a colour. */
const painter = document.createElement('canvas').getContext('2d')!;

/** Under these Android's status bar has a colour of its own. */
const neutralColors = ['#ffffff', '#f9f9f9', '#000000'];

/** A bar area that takes the colour that its pages ask for, and the status bar with it. */
export class AppNavigationView extends NavigationView {
  static readonly ANDROID_STATUS_BAR_BACKGROUND_COLOR_DEFAULT = '#847e8e';

  private backgroundColor = '#f9f9f9';

  constructor(options: NavigationViewOptions = {}) {
    super(options);
    if (this.state) this.listenTo(this.state, 'navigationbar:color', this.onChangeColor);
  }

  addClass() {
    return 'app-navigation negate-text-color';
  }

  /** Takes the code of a category ("C1") or a colour. */
  onChangeColor(value: string) {
    this.setBackgroundColor(getColorFromCategoryId(value) ?? value);
  }

  /** What is no colour changes nothing. */
  setBackgroundColor(color = this.backgroundColor) {
    if (!CSS.supports('color', color)) return this;
    requestAnimationFrame(() => {
      this.el.style.backgroundColor = color;
      this.backgroundColor = color;
      this.refreshStatusBar();
    });
    return this;
  }

  /** Gives the texts on the bar and the status bar above it what suits the colour. */
  refreshStatusBar() {
    painter.fillStyle = this.backgroundColor;
    const color = painter.fillStyle; // "#rrggbb" by now, unless the colour is transparent
    const isLight = getBrightness(color) > 180; // too light for white texts
    this.el.classList.toggle('negate-text-color', isLight);

    setTimeout(() => {
      if (!this.isAndroid) {
        statusbar.styleDefault();
        return;
      }
      const isNeutral = !color.startsWith('#') || neutralColors.includes(color);
      if (isLight && !isNeutral) statusbar.styleDefault();
      else statusbar.styleLightContent();
      statusbar.backgroundColorByHexString(
        isNeutral ? AppNavigationView.ANDROID_STATUS_BAR_BACKGROUND_COLOR_DEFAULT : color,
      );
    }, 50);
  }
}

/** How bright a colour "#rrggbb" looks, from 0 to 255. A transparent one is neither bright nor dark. */
function getBrightness(color: string) {
  const [red, green, blue] = [1, 3, 5].map(start => parseInt(color.slice(start, start + 2), 16));
  return 0.3 * red! + 0.59 * green! + 0.11 * blue!;
}
