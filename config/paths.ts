/** Where the commerce server keeps what the app and the demo shop must look for in one place. */
export const paths = {
  /** Followed by "/" and the key of a page. */
  pages: '/pages',
  profileEnums: '/profileEnums',
};
