import { useRef, useState, type Ref } from 'react';
import { StyleSheet, Text, TextInput, View } from 'react-native';
import { showAlert } from '@/core/device/alert';
import { amountOf, paiseOf, type Amount } from '@/core/domain/amount';
import { SubmitButton } from '@/core/form/submit-button';
import { label, money } from '@/core/format/display';
import { factLine } from '@/core/format/words';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import { asShown } from '@/core/query/agreed';
import { Loaded } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { FactRow } from '@/core/ui/cards/fact-row';
import { Notice } from '@/core/ui/cards/notice';
import { TextField } from '@/core/ui/fields/text-field';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { Sheet } from '@/core/ui/screen/sheet';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { useLastingState } from '@/core/write/use-lasting-state';
import { useRecordWrites, type RecordWrite } from '@/core/write/use-record-writes';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { CashierShift } from '../../core/records/till';
import { useRefreshProperty } from '../../core/use-refresh-property';
import { parseAmount, tillVariance, varianceText } from '../money/settlement-rules';
import { tillQuery } from '../money/till-queries';

interface TillDraft {
  amount: string;
  notes: string;
  /** What the till should have held when the amount was typed. */
  expected: Amount | null;
}

/** What has been typed for one till. It stays until that is opened or closed, wherever the cashier goes meanwhile. */
function useTillDraft(id: string) {
  const { value: draft = NOTHING, now, set } = useLastingState<TillDraft>(['till', id, 'count']);
  return {
    draft,
    onDraft: (change: Partial<TillDraft>) => set({ ...NOTHING, ...now(), ...change }),
    forget: () => set(undefined),
  };
}

const AMOUNT_ISSUE = 'Enter an amount like 2000 or 2000.50.';
const NOTHING: TillDraft = { amount: '', notes: '', expected: null };

export function OpenTillSheet({ outletId, onClose }: { outletId: string; onClose: () => void }) {
  const open = useOpenProperty();
  // A float that was typed on another day has not been counted today.
  const { draft, onDraft, forget } = useTillDraft(`${outletId} ${open.context.businessDate}`);
  const till = useCurrentQuery(tillQuery(open, outletId));
  const write = useRecordWrites(till, useRefreshProperty())(outletId);
  const field = useRef<TextInput>(null);
  useStayWhile(write.isSending);

  function openTill() {
    const float = parseAmount(draft.amount);
    if (float === null || float > 1_000_000) {
      field.current?.focus();
      return write.refuse(float === null ? AMOUNT_ISSUE : 'The float cannot be more than 10,00,000.');
    }
    write.run(() => opsService.openShift(open.propertyId, outletId, float), {
      isDone: (now) => now !== null && paiseOf(now.openingFloat) === paiseOf(float),
      onDone() {
        forget();
        onClose();
        showAlert('Till', 'Shift opened.');
      },
    });
  }

  return (
    <Sheet
      visible
      title="Open the till"
      subtitle="Count the cash in the drawer before the first sale."
      onClose={onClose}
      onShow={() => field.current?.focus()}
      footer={<Buttons write={write} title="Open till" onPress={openTill} onCancel={onClose} />}
    >
      <AmountField
        ref={field}
        label="Opening float"
        draft={draft}
        onDraft={onDraft}
        isLocked={write.isBusy}
      />
    </Sheet>
  );
}

/** Counts the till that it was opened for, never one that a colleague has opened since. */
export function CloseTillSheet({
  till: { id, outletId, ...opened },
  onClose,
}: {
  till: CashierShift;
  onClose: () => void;
}) {
  const open = useOpenProperty();
  const { draft, onDraft, forget } = useTillDraft(id);
  const current = useCurrentQuery(tillQuery(open, outletId));
  const write = useRecordWrites(current, useRefreshProperty())(id);
  const [openedAt] = useState(() => Date.now());
  const isFresh = current.dataUpdatedAt >= openedAt;
  const field = useRef<TextInput>(null);
  useStayWhile(write.isSending);

  const till = current.data?.id === id ? current.data : null;
  const { openingFloat, cashTaken, expectedCash } = till ?? opened;
  const counted = parseAmount(draft.amount);

  function closeTill() {
    if (counted === null) {
      field.current?.focus();
      return write.refuse(AMOUNT_ISSUE);
    }
    write.run(() => opsService.closeShift(open.propertyId, id, counted, draft.notes), {
      check: asShown(current, (now) => {
        if (now?.id !== id || paiseOf(now.expectedCash) === paiseOf(draft.expected)) return null;
        onDraft({ expected: now.expectedCash });
        return `Nothing was closed. The till should hold ${money(now.expectedCash)} now, not ${money(draft.expected)} as when you counted. Count again.`;
      }),
      // Gone can also mean that a colleague has closed it, with another count.
      isDone: (now) => (now?.id === id ? false : undefined),
      onDone(closed) {
        forget();
        onClose();
        showAlert('Till', `Shift closed. ${varianceText(amountOf(closed?.variance), money)}`);
      },
    });
  }

  return (
    <Sheet
      visible
      title="Close and count the till"
      subtitle={`Expected ${money(expectedCash)}: float ${money(openingFloat)} + cash taken ${money(cashTaken)}.`}
      onClose={onClose}
      footer={
        <Buttons
          write={till ? write : { ...write, failure: null }}
          title="Close shift"
          disabled={!till || !isFresh}
          onPress={closeTill}
          onCancel={onClose}
        />
      }
    >
      <Loaded query={current} failed="Could not load the till" afresh>
        {() =>
          till || write.isBusy ? (
            <>
              <FactRow strong label="Expected in till" value={money(expectedCash)} />
              <View style={styles.gap} />
              <AmountField
                autoFocus
                ref={field}
                label="Cash counted"
                draft={draft}
                onDraft={(typed) => onDraft({ ...typed, expected: expectedCash })}
                isLocked={write.isBusy}
              />
              {counted !== null && <Variance amount={tillVariance({ expectedCash }, counted)} />}
              <Tenders till={till} />
              <TextField
                multiline
                label="Notes"
                placeholder="Explain any difference"
                maxLength={1000}
                value={draft.notes}
                onChangeText={(notes) => onDraft({ notes })}
                editable={!write.isBusy}
              />
            </>
          ) : (
            <Notice
              tone="warning"
              title="This till has been closed already"
              message="Nothing more to count here."
            />
          )
        }
      </Loaded>
    </Sheet>
  );
}

function Variance({ amount }: { amount: number }) {
  const tone = Math.abs(amount) < 0.005 ? 'success' : amount < 0 ? 'danger' : 'warning';
  const { background, border, text } = TONE_COLORS[tone];
  return (
    <Text
      accessibilityLiveRegion="polite"
      style={[styles.variance, { color: text, backgroundColor: background, borderColor: border }]}
    >
      {varianceText(amount, money)}
    </Text>
  );
}

function Tenders({ till }: { till: CashierShift | null }) {
  const taken = Object.entries(till?.tenders ?? {});
  if (taken.length === 0) return null;
  return (
    <Text style={[opsStyles.caption, styles.tenders]}>
      {'This shift: '}
      {factLine(...taken.map(([tender, amount]) => `${label(tender)} ${money(amount)}`))}
    </Text>
  );
}

interface AmountFieldProps {
  draft: TillDraft;
  onDraft: (change: Partial<TillDraft>) => void;
  label: string;
  isLocked: boolean;
  autoFocus?: boolean;
  ref?: Ref<TextInput>;
}

function AmountField({ draft, onDraft, isLocked, ...field }: AmountFieldProps) {
  return (
    <TextField
      {...field}
      keyboardType="decimal-pad"
      maxLength={12}
      value={draft.amount}
      onChangeText={(amount) => onDraft({ amount })}
      editable={!isLocked}
      style={styles.amount}
    />
  );
}

interface ButtonsProps {
  write: RecordWrite<unknown>;
  title: string;
  disabled?: boolean;
  onPress: () => void;
  onCancel: () => void;
}

function Buttons({ write, title, disabled, onPress, onCancel }: ButtonsProps) {
  return (
    <View style={styles.buttons}>
      <SubmitButton
        form={{ submission: write }}
        title={title}
        variant="accent"
        disabled={disabled}
        onPress={onPress}
      />
      <Button title="Cancel" variant="secondary" disabled={write.isSending} onPress={onCancel} />
    </View>
  );
}

const styles = StyleSheet.create({
  gap: { height: THEME.spacing.md },
  amount: { fontSize: 24, fontWeight: '700', fontVariant: ['tabular-nums'] },
  variance: {
    padding: 12,
    marginBottom: 12,
    borderWidth: 1,
    borderRadius: THEME.borderRadius.md,
    fontSize: 20,
    lineHeight: 26,
    fontWeight: '700',
    textAlign: 'center',
  },
  tenders: { fontSize: 13, lineHeight: 19, marginTop: 0, marginBottom: 12 },
  buttons: { gap: 8 },
});
