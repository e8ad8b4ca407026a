import {
  Bodies,
  Body,
  Composite,
  Constraint,
  Engine,
  Events,
  Runner,
  type Vector,
} from 'matter-js';

interface Bag {
  /** Where it hangs, in percent of the scene. */
  x: number;
  y: number;
  /** In pixels, in a scene that is `DESIGN_WIDTH` wide. The handle comes on top. */
  width: number;
  height: number;
  /** How far the middle of the picture lies above that of the bag, in parts of the picture. */
  shift: number;
  /** How far above the middle of the bag its handle hangs, in pixels. */
  anchor: number;
}

const bags: Bag[] = [
  { x: 20, y: 3, width: 93, height: 80, shift: 0.12, anchor: 60 },
  { x: 50, y: 15, width: 65, height: 96, shift: 0.09, anchor: 60 },
  { x: 78, y: 3, width: 104, height: 90, shift: 0.1, anchor: 60 },
  { x: 18, y: 40, width: 103, height: 55, shift: 0.15, anchor: 40 },
  { x: 63, y: 55, width: 148, height: 115, shift: 0.12, anchor: 80 },
  { x: 80, y: 35, width: 77, height: 61, shift: 0.12, anchor: 40 },
  { x: 23, y: 70, width: 105, height: 82, shift: 0.11, anchor: 60 },
];

const DESIGN_WIDTH = 375;
const MAX_SCALE = 1.2;

/** The room for a text above the bags, in pixels. */
const TOP = 90;

/** How thick the walls around the scene are, in pixels. */
const WALL = 50;

/** Seven shopping bags that hang, swing with the phone, and fall. */
export class BagsScene {
  readonly el = document.createElement('div');
  private engine = Engine.create({ gravity: { x: 0, y: 1, scale: 0.0018 } });
  private runner = Runner.create();
  private bags: { body: Body; string: Constraint; picture: HTMLElement }[] = [];

  constructor() {
    this.el.className = 'bags';
    Events.on(this.runner, 'afterTick', () => this.draw());
  }

  start() {
    Runner.stop(this.runner); // or it would run twice
    Runner.run(this.runner, this.engine);
  }

  stop() {
    Runner.stop(this.runner);
  }

  clear() {
    Composite.clear(this.engine.world, false);
    Engine.clear(this.engine);
    this.el.replaceChildren();
    this.bags = [];
  }

  /** Hangs the bags up, in the size that the scene has now. */
  hang() {
    this.clear();
    const { clientWidth: width, clientHeight: height } = this.el;
    const scale = Math.min(width / DESIGN_WIDTH, MAX_SCALE);
    this.bags = bags.map((bag, index) => {
      const pin = { x: (bag.x / 100) * width, y: TOP + (bag.y / 100) * (height - TOP) };
      const size = [bag.width * scale, bag.height * scale] as const;
      const body = Bodies.trapezoid(pin.x, pin.y + bag.anchor, ...size, 0.1, {
        collisionFilter: { mask: 2 ** index }, // they swing past each other
        restitution: 0.3,
      });
      const string = Constraint.create({
        pointA: pin,
        bodyB: body,
        pointB: { x: 0, y: -bag.anchor },
        length: 1,
        stiffness: 1,
        damping: 1,
      });
      return { body, string, picture: createPicture(bag, index + 1, scale) };
    });
    for (const { body, string, picture } of this.bags) {
      Composite.add(this.engine.world, [string, body]);
      this.el.append(picture);
    }
    this.spin(0.04);
    this.draw();
  }

  /** Lets go of the bags: they fall, bump into each other and pile up. */
  drop() {
    const { clientWidth: width, clientHeight: height } = this.el;
    const walls: [x: number, y: number, width: number, height: number][] = [
      [width / 2, -WALL / 2, width, WALL],
      [width / 2, height + WALL / 2, width, WALL],
      [-WALL / 2, height / 2, WALL, height],
      [width + WALL / 2, height / 2, WALL, height],
    ];
    const { world } = this.engine;
    for (const place of walls) {
      Composite.add(world, Bodies.rectangle(...place, { isStatic: true }));
    }
    for (const { body, string } of this.bags) {
      body.collisionFilter.mask = -1; // now they feel each other, and the walls
      Composite.remove(world, string);
    }
    this.spin(0.1);
  }

  /** Where "down" is: 1 is the whole weight of a bag. */
  pull({ x, y }: Vector) {
    Object.assign(this.engine.gravity, { x, y });
  }

  push(force: Vector) {
    for (const { body } of this.bags) Body.applyForce(body, { x: 0, y: 0 }, force);
  }

  /** Turns one bag to the left and the next to the right. */
  private spin(speed: number) {
    this.bags.forEach(({ body }, index) => {
      Body.setAngularVelocity(body, index % 2 ? speed : -speed);
    });
  }

  private draw() {
    for (const { body, picture } of this.bags) {
      const { x, y } = body.position;
      picture.style.transform = `translate(${x}px, ${y}px) rotate(${body.angle}rad)`;
    }
  }
}

/** Its middle is that of the bag, and not of the picture. */
function createPicture({ width, shift }: Bag, number: number, scale: number) {
  const picture = new Image();
  picture.src = `assets/img/bags/bag${number}.svg`;
  picture.alt = '';
  const middle = `${50 + 100 * shift}%`;
  Object.assign(picture.style, {
    width: `${width * scale}px`,
    translate: `-50% -${middle}`,
    transformOrigin: `50% ${middle}`,
  });
  return picture;
}
