/** The touch carousel with what galleries need of it. Import it when the first one opens. */
import 'swiper/css';
import 'swiper/css/pagination';
import 'swiper/css/zoom';

export { Swiper } from 'swiper';
export { Controller, Pagination, Zoom } from 'swiper/modules';
