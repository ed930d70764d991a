/** How a target is measured and rated. The spread of some entries is the largest less the smallest. */
export const TargetFormula = {
  /** 主控: a switch says pass or fail. */
  MainControl: 1,
  Single: 2,
  /** One entry a point; the spread of a group of points is rated. */
  PointGroup: 4,
  /** The spread of two entries. */
  Pair: 8,
  /** A single entry, of which the configuration may ask for more. */
  Counted: 16,
  /** Several rows at one point, one entry each; their spread is rated. */
  RowGroup: 32,
  /** The spread of the entries of one row. */
  Several: 64,
  /** As `RowGroup`, and each row's deviation from the control value by a second tolerance. */
  RowGroupWithControl: 128,
  /** As `Several`, and each entry's deviation from the control value by a second tolerance. */
  SeveralWithControl: 256,
  /** The point is given a category first. */
  ExtendChoice: 512,
  CameraRecord: 1024,
  /** As `RowGroup`, but only the rows that stand out fail. */
  RowGroupRejudged: 2048,
  /** The largest deviation from the control value. */
  Deviation: 4096,
  /** A key says 合格 or 不合格. */
  Logical: 8192,
} as const;

/** The formulas whose points have `singleGroup` rows. */
export const ROW_GROUPS: readonly number[] = [TargetFormula.RowGroup, TargetFormula.RowGroupWithControl, TargetFormula.RowGroupRejudged];

/** The formulas whose rows have `singleGroup` entries. */
export const ENTRY_LISTS: readonly number[] = [TargetFormula.Pair, TargetFormula.Several, TargetFormula.SeveralWithControl];

/** The formulas with a second tolerance, for the deviation from a control value (控制值). */
export const TWO_TOLERANCES: readonly number[] = [TargetFormula.RowGroupWithControl, TargetFormula.SeveralWithControl];

/** The bits of the formulas whose points have nothing to type. */
export const WITHOUT_KEYPAD = TargetFormula.ExtendChoice | TargetFormula.CameraRecord;

/** How a value must stand to the limit of its tolerance. */
export const WarpOperate = { Below: 1, AtMost: 2, Above: 4, AtLeast: 8, Between: 16 } as const;
