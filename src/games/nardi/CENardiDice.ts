import { Rectangle } from '../../overall/object/Rectangle';
import { CVObject } from '../../visuals/CVObject';
import { EBase } from '../../visuals/EBase';
import { CTAnimation } from '../sdk/anim/CTAnimation';
import { CTAnimElement } from '../sdk/anim/CTAnimElement';
import { CTAnimElementObj } from '../sdk/anim/CTAnimElementObj';
import type { CETableGame } from '../sdk/CETableGame';

const VM_LIB_NARDI_CUBIK_ = '#vm_lib_nardi_cubik_';
/** Units of the table: a die at rest, a tumbling one, and how far below its own `y` a die rests. */
const SIZE = 40;
const TUMBLE = 46;
const REST_DY = 253;
/** The first die lands further out, so that the two don't cross. */
const SHIFTS = [60, 0];
/** Milliseconds. */
const DROP_TIME = 300;
const SLIDE_TIME = 200;

/** The two dice on the board. A face of 0 leaves its die as it is. */
export class CENardiDice {
  private readonly m_cubiks: SVGElement[];
  /** What they show; 0 while one is away. */
  private readonly m_faces: [number, number] = [0, 0];

  constructor(
    private readonly m_table_v: CETableGame,
    private readonly m_table_base: SVGGraphicsElement,
  ) {
    this.m_cubiks = ['eo_cubik_1', 'eo_cubik_2'].flatMap((name) => m_table_v.getResInTable<SVGElement>(name) ?? []);
    for (const die of this.m_cubiks) die.style.pointerEvents = 'none';
    this.clearCubiks();
  }

  getCubiks(): [number, number] {
    return [...this.m_faces];
  }

  setCubiks(a = 0, b = 0): void {
    for (const [die, face] of [a, b].entries()) if (face > 0) this.show(die, face);
  }

  clearCubik1(): void {
    this.show(0, 0);
  }

  clearCubiks(): void {
    this.clearCubik1();
    this.show(1, 0);
  }

  animCubiks(a = 0, b = 0): void {
    // An opening die that still rolls must not settle among the new ones.
    if (isFace(a) && isFace(b)) this.m_table_v.stopAnimAtOnce();
    for (const [die, face] of [a, b].entries()) if (isFace(face)) this.animOneCubik(die, face);
  }

  private show(die: number, face: number): void {
    this.m_faces[die] = face;
    if (face > 0) EBase.setAttributeHref(this.m_cubiks[die], VM_LIB_NARDI_CUBIK_ + face);
    CVObject.setVisibleD(this.m_cubiks[die], face > 0);
  }

  /** It tumbles onto the other half of the board and slides to its place. */
  private animOneCubik(die: number, face: number): void {
    const inset = (TUMBLE - SIZE) / 2;
    const x = EBase.getAttribute(this.m_cubiks[die], 'x') - inset;
    const y = EBase.getAttribute(this.m_cubiks[die], 'y') + REST_DY;
    const far = x + 5 * TUMBLE + SHIFTS[die];
    const high = this.getBox(far, y - inset - 4 * TUMBLE, 1.5 * TUMBLE);
    const drop = this.newFlight('animation', high, this.getBox(far, y - inset, TUMBLE), DROP_TIME);
    const slide = this.newFlight(face, this.getBox(far, y, SIZE), this.getBox(x, y, SIZE), SLIDE_TIME);
    const roll = new CTAnimation();
    roll.init(
      [drop, slide],
      () => this.show(die, 0),
      () => this.show(die, face),
    );
    roll.m_style = CTAnimation.STYLE_LINE;
    roll.setDelta(0);
    this.m_table_v.addAnimAtOnce(roll);
  }

  private getBox(x: number, y: number, size: number): Rectangle {
    return EBase.localToGlobalRect(this.m_table_base, new Rectangle(x, y, size, size));
  }

  private newFlight(picture: string | number, from: Rectangle, to: Rectangle, time: number): CTAnimElementObj {
    const view = this.m_table_v;
    const sprite = EBase.createUseSvg(view.getDocument(), VM_LIB_NARDI_CUBIK_ + picture, 0, 0, from.width, from.height);
    const flight = new CTAnimElementObj();
    flight.initObj(view.getLayerAnim(), sprite, to, time, from, null, null, null, CTAnimElement.onMoveLineSize);
    return flight;
  }
}

function isFace(face: number): boolean {
  return face >= 1 && face <= 6;
}
