import {
  DirectionalLight,
  Euler,
  type Group,
  MathUtils,
  Mesh,
  Object3D,
  PerspectiveCamera,
  PlaneGeometry,
  PMREMGenerator,
  Quaternion,
  Raycaster,
  Scene,
  ShadowMaterial,
  TextureLoader,
  Vector2,
  Vector3,
  VSMShadowMap,
  WebGLRenderer,
} from 'three';
import { RoomEnvironment } from 'three/addons/environments/RoomEnvironment.js';
import { GLTFLoader } from 'three/addons/loaders/GLTFLoader.js';
import { type Backdrop, openBackdrop } from './arBackdrop';
import { roomPicture } from './roomPicture';

/** A finger, or the mouse. */
export type Point = Pick<Touch, 'clientX' | 'clientY'>;

/** No model comes nearer than this to whoever looks at it, in metres. */
const NEAREST = 0.9;

const towardsViewer = new Vector3(0, 0, 1);
/** A phone that lies on a table looks down with its camera, and up with its screen. */
const outOfTheBack = new Quaternion().setFromEuler(new Euler(-Math.PI / 2, 0, 0));

/** One model on the floor of what the camera shows. Lengths are in metres. */
export class ARScene {
  private renderer = new WebGLRenderer({ alpha: true, antialias: true });
  private scene = new Scene();
  private camera = new PerspectiveCamera();
  private raycaster = new Raycaster();
  /** The place on the floor, with a light that shines on whatever stands there. */
  private spot = new Object3D();
  /** Carries the model above that place, and turns it. */
  private stand = new Object3D();
  /** From where the fingers are on the floor to the model, and from their direction to its own. */
  private hold = { way: new Vector3(), turn: 0 };
  private frame = 0;
  private listeners = new AbortController();

  static async open() {
    const backdrop = await openBackdrop();
    try {
      return new ARScene(backdrop);
    } catch (error) {
      backdrop.close();
      throw error;
    }
  }

  constructor(private backdrop: Backdrop) {
    const { renderer, scene, camera, spot, stand } = this;
    camera.position.y = roomPicture.height;
    camera.rotation.x = -roomPicture.pitch;
    scene.add(spot.add(stand));
    spot.visible = false;
    this.light();
    renderer.domElement.className = 'camera-picture';
    backdrop.element.after(renderer.domElement);
    const { signal } = this.listeners;
    // A turned phone also turns the picture of its camera, a little later.
    window.addEventListener('resize', () => this.fit(), { signal });
    backdrop.element.addEventListener('resize', () => this.fit(), { signal });
    if (backdrop.isLive) {
      window.addEventListener('deviceorientation', event => this.lookAlong(event), { signal });
    }
    this.fit();
  }

  close() {
    cancelAnimationFrame(this.frame);
    this.listeners.abort();
    this.backdrop.close();
    this.renderer.domElement.remove();
    this.renderer.dispose();
    this.renderer.forceContextLoss(); // a browser has only some of them
  }

  /** Takes a model in place of the last one. It appears when it is placed. */
  async load(file: ArrayBuffer) {
    const loader = new GLTFLoader().register(parser => {
      // Its own way to load textures is one that the page's content policy forbids.
      parser.textureLoader = new TextureLoader(parser.options.manager);
      return { name: 'textures' };
    });
    const model = await loader.parseAsync(file, '');
    castShadows(model.scene);
    this.spot.visible = false;
    this.stand.clear().add(model.scene);
  }

  /** Puts the model where a finger points, with its front to the shopper. */
  place(finger: Point) {
    const { spot, stand } = this;
    const { x, z } = spot.position.copy(this.findFloor(finger));
    spot.rotation.y = Math.atan2(-x, -z); // the shopper stands in the middle
    stand.rotation.y = 0;
    spot.visible = true;
    this.draw();
  }

  /** From now on the model follows these fingers. */
  grab(fingers: Point[]) {
    const way = this.spot.position.clone().sub(this.findFloor(getCentre(fingers)));
    this.hold = { way, turn: this.stand.rotation.y - getDirection(fingers) };
  }

  /** One finger moves the model, two of them also turn it. */
  follow(fingers: Point[]) {
    const { way, turn } = this.hold;
    this.spot.position.copy(this.findFloor(getCentre(fingers))).add(way);
    this.stand.rotation.y = turn + getDirection(fingers);
    this.draw();
  }

  turn(angle: number) {
    this.stand.rotation.y += angle;
    this.draw();
  }

  lift(metres: number) {
    this.stand.position.y = metres;
    this.draw();
  }

  /** What one sees, as a data address. */
  takePicture() {
    const { domElement } = this.renderer;
    const { element } = this.backdrop;
    const { width, height } = domElement;
    const canvas = document.createElement('canvas');
    Object.assign(canvas, { width, height });
    const picture = canvas.getContext('2d')!;
    const seen = this.getCoveringSize(width, height);
    const left = (width - seen.width) / 2;
    const top = (height - seen.height) / 2;
    picture.drawImage(element, left, top, seen.width, seen.height);
    this.renderNow(); // a canvas keeps its picture only until the frame is shown
    picture.drawImage(domElement, 0, 0);
    return canvas.toDataURL('image/jpeg', 0.9);
  }

  /** Like a bright room, with one lamp that throws the shadow. */
  private light() {
    const { renderer, scene, spot } = this;
    const surroundings = new PMREMGenerator(renderer);
    scene.environment = surroundings.fromScene(new RoomEnvironment(), 0.04).texture;
    surroundings.dispose();

    scene.environmentIntensity = 0.55;

    const lamp = new DirectionalLight('white', 1.5);
    lamp.position.set(-1.6, 4, 1.4);
    lamp.castShadow = true;
    lamp.shadow.mapSize.set(512, 512);
    lamp.shadow.radius = 7;
    lamp.shadow.blurSamples = 12;
    lamp.shadow.bias = -0.0005;
    Object.assign(lamp.shadow.camera, { left: -2, right: 2, top: 2, bottom: -2, far: 8 });
    const floor = new Mesh(new PlaneGeometry(8, 8), new ShadowMaterial({ opacity: 0.35 }));
    floor.rotation.x = -Math.PI / 2;
    floor.receiveShadow = true;
    spot.add(lamp, lamp.target, floor);
    renderer.shadowMap.enabled = true;
    renderer.shadowMap.type = VSMShadowMap; // the one with soft edges
  }

  /** The camera sees as much of the room as the screen shows of the picture. */
  private fit() {
    const { renderer, camera, backdrop } = this;
    const { innerWidth, innerHeight } = window;
    const { width, height } = this.getCoveringSize(innerWidth, innerHeight);
    const longerSide = Math.max(width, height);
    const halfAngle = (backdrop.fieldOfView / 2) * (Math.PI / 180);
    camera.fov = 2 * Math.atan((Math.tan(halfAngle) * height) / longerSide) * (180 / Math.PI);
    camera.aspect = width / height;
    const left = (width - innerWidth) / 2;
    const top = (height - innerHeight) / 2;
    camera.setViewOffset(width, height, left, top, innerWidth, innerHeight);
    renderer.setPixelRatio(Math.min(devicePixelRatio, 2));
    renderer.setSize(innerWidth, innerHeight, false);
    this.renderNow();
  }

  /** Turns the camera of the scene as that of the device, so that the model stays in its place. */
  private lookAlong({ alpha, beta, gamma }: DeviceOrientationEvent) {
    if (alpha === null || beta === null || gamma === null) return; // it has no such sensor
    const { degToRad } = MathUtils;
    const held = new Euler(degToRad(beta), degToRad(alpha), degToRad(-gamma), 'YXZ');
    const turn = degToRad(-screen.orientation.angle);
    const onScreen = new Quaternion().setFromAxisAngle(towardsViewer, turn);
    this.camera.quaternion.setFromEuler(held).multiply(outOfTheBack).multiply(onScreen);
    this.draw();
  }

  /** How large the picture behind is when it covers all of this. */
  private getCoveringSize(width: number, height: number) {
    const size = this.backdrop.getSize();
    const scale = Math.max(width / size.width, height / size.height);
    return { width: size.width * scale, height: size.height * scale };
  }

  private draw() {
    cancelAnimationFrame(this.frame);
    this.frame = requestAnimationFrame(() => this.renderNow());
  }

  private renderNow() {
    this.renderer.render(this.scene, this.camera);
  }

  /** Where a finger points to. Whoever points too high means the far end of the floor. */
  private findFloor({ clientX, clientY }: Point) {
    const { raycaster, camera, backdrop } = this;
    const x = (2 * clientX) / innerWidth - 1;
    const y = 1 - (2 * clientY) / innerHeight;
    raycaster.setFromCamera(new Vector2(x, y), camera);
    const { origin, direction } = raycaster.ray;
    const slope = Math.hypot(direction.x, direction.z) / Math.max(-direction.y, 0.001);
    const distance = Math.min(Math.max(origin.y * slope, NEAREST), backdrop.depth);
    return direction.clone().setY(0).setLength(distance).add(origin).setY(0);
  }
}

function castShadows(model: Group) {
  model.traverse(part => {
    part.castShadow = true;
    part.receiveShadow = true;
  });
}

function getCentre(fingers: Point[]): Point {
  const add = (side: keyof Point) =>
    fingers.reduce((sum, finger) => sum + finger[side], 0) / fingers.length;
  return { clientX: add('clientX'), clientY: add('clientY') };
}

/** Of the line through two fingers. */
function getDirection([first, second]: Point[]) {
  if (!first || !second) return 0;
  return -Math.atan2(second.clientY - first.clientY, second.clientX - first.clientX);
}
