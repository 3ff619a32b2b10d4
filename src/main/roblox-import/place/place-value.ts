/** A value of a property as `place.json` holds it. */
export type PlaceValue =
  | number
  | boolean
  | string
  | null
  | { t: 'UD' | 'UD2' | 'C3' | 'V2' | 'V3' | 'CF' | 'NR'; v: number[] }
  | { t: 'BC'; v: number }
  | { t: 'E'; e: string; v: string }
  /** The key of another node. */
  | { t: 'ref'; v: number };
