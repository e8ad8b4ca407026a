/** The touch carousel with what the banners need of it: code of its own, as no first banner waits for it. */
import 'swiper/css';
import 'swiper/css/free-mode';
import 'swiper/css/grid';
import 'swiper/css/pagination';
import 'swiper/css/scrollbar';

export { Swiper } from 'swiper';
export { FreeMode, Grid, Pagination, Scrollbar } from 'swiper/modules';
