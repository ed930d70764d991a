/** The signed-in user as the server knows them, with what the sign-in adds. */
export interface UserProfile {
  id: number;
  userName: string;
  displayName?: string | null;
  name?: string | null;
  mobileNo?: string | null;
  mobile?: string | null;
  emailAddress?: string | null;
  email?: string | null;
  enterprises?: UserEnterprise[] | null;

  /** The first of the enterprises. */
  enterprise?: UserEnterprise;
  teams?: UserTeam[];
  powers?: UserPower[];
}

export interface UserEnterprise {
  /** Its length tells the level of the organisation. */
  id: string;
  name: string;
  uid?: string;
  type: number;
  /** Bit 2: administrator. */
  role: number;
  /** The user's member id. */
  mid?: string;
}

/** The user's membership in a team. */
export interface UserTeam {
  accountNumber: string | number;
  teamId: string;
  teamName: string;
}

/** What the user may do under one right code, over all teams. */
export interface UserPower {
  id: number;
  /** Bits. */
  power: number;
}

/** The rights of one team; the text holds a list of `RightNode`. */
export interface RightRecord {
  rigthJson: string;
}

export interface RightNode extends UserPower {
  powerNodes?: RightNode[] | null;
}

export interface TokenAnswer {
  access_token: string;
}

export interface PasswordChange {
  /** The user's login name. */
  emailAddressOrMobileNo: string;
  oldPassword: string;
  newPassword: string;
}

/** A team of the enterprise: a supervision team, a department or a group within one. */
export interface TeamRecord {
  id: string;
  name: string | null;
  parentId?: string | null;
  members?: TeamMemberRecord[] | null;
}

export interface TeamMemberRecord {
  /** The member id. */
  id: string;
  /** The user's id, under which plans and checks name their people. */
  accountNumber: string | number;
  name: string;
}

/** A member of a department who can approve. */
export interface TeamUserRecord {
  /** Login name. */
  userName: string;
  name: string;
}
