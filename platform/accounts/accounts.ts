import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto';
import { Failure } from '../http';

/** One account as the platform keeps it, and as it answers it to its owner. Passwords are kept apart. */
export interface Account {
  id: string;
  /** Empty for a guest who signed up with a mobile number alone. */
  email: string;
  firstName: string;
  lastName: string;
  role: 'super_admin' | 'hotelier' | 'travel_agent' | 'guest' | 'staff';
  status: 'active' | 'inactive' | 'suspended' | 'pending_verification';
  phoneNumber?: string;
  companyName?: string;
  /** What staff sign in with when they have no e-mail address at hand. */
  loginId?: string;
  isEmailVerified: boolean;
  phoneVerified: boolean;
  otpEnabled: boolean;
  createdAt: string;
  metadata: Record<string, unknown>;
}

export const PHONE = /^\+?[0-9 ()-]{7,20}$/;
const PASSWORD = /^(?=.*[a-z])(?=.*[A-Z])(?=.*\d)(?=.*[@$!%*?&])[A-Za-z\d@$!%*?&]{8,}$/;

/** One mobile number has many spellings: with or without the country code, a leading 0, blanks. */
function phoneKey(phone: string): string {
  const digits = phone.replace(/\D/g, '');
  return digits.replace(/^(?:91|0)(?=\d{10}$)/, '');
}

interface KeptPassword {
  salt: Buffer;
  hash: Buffer;
}

// Cheap for a hash, since tests sign in all the time.
const hash = (password: string, salt: Buffer) => scryptSync(password, salt, 32, { N: 1024 });

export function keptPassword(password: string): KeptPassword {
  const salt = randomBytes(16);
  return { salt, hash: hash(password, salt) };
}

export class Accounts {
  private readonly byId = new Map<string, Account>();
  private readonly passwords = new Map<string, KeptPassword>();

  all(): Account[] {
    return [...this.byId.values()];
  }

  get(id: string): Account | undefined {
    return this.byId.get(id);
  }

  withEmail(email: string): Account | undefined {
    const wanted = email.trim().toLowerCase();
    return wanted ? this.all().find((account) => account.email === wanted) : undefined;
  }

  withPhone(phone: string): Account | undefined {
    const wanted = phoneKey(phone);
    return wanted
      ? this.all().find((account) => account.phoneNumber && phoneKey(account.phoneNumber) === wanted)
      : undefined;
  }

  /** By e-mail address, staff login ID or mobile number. */
  withIdentifier(identifier: string): Account | undefined {
    const wanted = identifier.trim().toLowerCase();
    if (wanted.includes('@')) return this.withEmail(wanted);
    const staff = this.all().find((account) => account.loginId?.toLowerCase() === wanted);
    return staff ?? (/^[+\d\s()-]+$/.test(wanted) ? this.withPhone(wanted) : undefined);
  }

  add(account: Account, password: string): Account {
    this.checkIsNew(account);
    this.setPassword(account, password);
    this.byId.set(account.id, account);
    return account;
  }

  /** For new staff: a manager chooses the first password. */
  addWithTemporaryPassword(account: Account, password: string): void {
    this.checkIsNew(account);
    this.setTemporaryPassword(account, password);
    this.byId.set(account.id, account);
  }

  /** Accounts that share one password, whose slow hash is worked out only once. */
  addAll(accounts: Account[], password: KeptPassword): void {
    for (const account of accounts) {
      this.byId.set(account.id, account);
      this.passwords.set(account.id, password);
    }
  }

  remove(account: Account): void {
    this.byId.delete(account.id);
    this.passwords.delete(account.id);
  }

  checkPhoneIsFree({ id, phoneNumber }: Pick<Account, 'id' | 'phoneNumber'>): void {
    const owner = this.withPhone(phoneNumber ?? '');
    if (owner && owner.id !== id) {
      throw new Failure(409, 'An account with this mobile number already exists.');
    }
  }

  setPassword(account: Account, password: string): void {
    if (!PASSWORD.test(password)) {
      throw new Failure(
        400,
        'Password must have at least 8 characters with uppercase, lowercase, number, and special character (@$!%*?&)',
      );
    }
    this.passwords.set(account.id, keptPassword(password));
  }

  /** Its owner must replace it at the next sign-in, so it need not be as strong as their own. */
  setTemporaryPassword(account: Account, password: string): void {
    if (!/^(?=.*[A-Za-z])(?=.*\d).{10,72}$/s.test(password)) {
      throw new Failure(400, 'Use 10 to 72 characters, with letters and digits.');
    }
    this.passwords.set(account.id, keptPassword(password));
    account.metadata.mustChangePassword = true;
  }

  private checkIsNew(account: Account): void {
    if (this.withEmail(account.email)) {
      throw new Failure(409, 'An account with this email address already exists.');
    }
    this.checkPhoneIsFree(account);
  }

  hasPassword(account: Account, password: string): boolean {
    const kept = this.passwords.get(account.id);
    return kept !== undefined && timingSafeEqual(kept.hash, hash(password, kept.salt));
  }
}
