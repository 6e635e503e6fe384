// The one door between charts and the pictures of the media library.
export { libraryPicture } from '../../../media/library-pictures';
export { pictureRow } from '../../core/picture-row';
