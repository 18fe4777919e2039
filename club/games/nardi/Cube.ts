/** The highest stake that can be doubled. */
const MOST_TO_DOUBLE = 32;

/** The doubling cube of one round. Seats count from 0. */
export class Cube {
  /** The seat that has to answer a double. The stake is already the doubled one. */
  asked: number | null = null;

  /** `m_owner`: null while the cube stands in the middle. */
  constructor(
    private readonly m_isUsed: boolean,
    public stake: number,
    private m_owner: number | null,
  ) {}

  /** Who is asked may double again, whoever had the cube. */
  mayDouble(seat: number): boolean {
    return this.m_isUsed && this.stake <= MOST_TO_DOUBLE && (this.asked ?? this.m_owner ?? seat) === seat;
  }

  double(seat: number): void {
    this.stake *= 2;
    this.asked = 1 - seat;
  }

  accept(): void {
    this.m_owner = this.asked;
    this.asked = null;
  }

  decline(): void {
    this.stake /= 2;
    this.asked = null;
  }
}
