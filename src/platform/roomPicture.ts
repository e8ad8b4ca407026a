/** How the room's photograph was taken, which stands in for the camera. The picture is square. */
export const roomPicture = {
  address: 'assets/img/ar_mock_room.jpg',
  /** Of the camera above the floor, in metres. */
  height: 1.45,
  /** How far it looks down, in radians. */
  pitch: 0.2,
  /** In degrees. */
  fieldOfView: 62,
};
