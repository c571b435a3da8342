import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { apiError, isUnanswered } from '@/core/api/api-error';
import { showAlert } from '@/core/device/alert';
import { PERMS } from '@/core/domain/operations/ops-permissions';
import { label, money } from '@/core/format/display';
import { useStayWhile } from '@/core/navigation/use-stay-while';
import { LoadedList } from '@/core/query/loaded-list';
import { together } from '@/core/query/reading';
import { useCurrentQuery, useLiveQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { Segmented } from '@/core/ui/fields/segmented';
import { ReasonSheet } from '@/core/ui/screen/reason-sheet';
import { useJustChanged } from '@/core/write/use-just-changed';
import { useRecordWrites } from '@/core/write/use-record-writes';
import { WriteNotice } from '@/core/write/write-notice';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import { opsService } from '@/ops/core/ops-service';
import { reasonIssue } from '@/ops/core/reason-issue';
import type { UpiClaim } from '@/ops/core/records/till';
import type { UpiClaimStatus } from '@/ops/core/service/closed-values';
import { useRefreshProperty } from '@/ops/core/use-refresh-property';
import { ApproveSheet } from '@/ops/fnb/money/approve-sheet';
import { ClaimCard } from '@/ops/fnb/money/claim-card';
import { ProofSheet } from '@/ops/fnb/money/proof-sheet';
import { canSeeProof, claimActions, claimProblem } from '@/ops/fnb/money/upi-claim-rules';
import { upiClaimsQuery } from '@/ops/fnb/money/upi-claims-query';

const TABS = [
  { value: 'pending', label: 'To check' },
  { value: 'approved', label: 'Approved' },
  { value: 'rejected', label: 'Rejected' },
] as const;

const NO_ANSWER =
  'Check the Approved tab after the list refreshes. If the payment is not there, approve it again: it is never booked twice.';

const statusOf = (id: string, claims: readonly UpiClaim[]) => claims.find((claim) => claim.id === id)?.status;
const nowText = (status: UpiClaimStatus) => `This payment is now ${label(status)}.`;

/** What a colleague has made of the payment meanwhile. */
function decidedText(id: string, now?: readonly [unknown, readonly UpiClaim[]]): string | null {
  const status = now && statusOf(id, now[1]);
  return status && status !== 'pending' ? nowText(status) : null;
}

export default function UpiPaymentsScreen() {
  return (
    <OpsGate screen="upi-payments">
      <UpiPayments />
    </OpsGate>
  );
}

function UpiPayments() {
  const open = useOpenProperty();
  const { propertyId, property, scope, can } = open;
  const [tab, setTab] = useState<UpiClaimStatus>('pending');
  const [asked, setAsked] = useState<{ to: 'approve' | 'reject' | 'look'; claim: UpiClaim } | null>(null);
  /** From the first look at it until its outcome is known. */
  const [deciding, setDeciding] = useState<string | null>(null);
  const close = () => setAsked(null);
  function decide(to: 'approve' | 'reject', claim: UpiClaim) {
    setDeciding(claim.id);
    setAsked({ to, claim });
  }

  const claims = useCurrentQuery({
    ...upiClaimsQuery(open, tab),
    ...(tab === 'pending' && { refetchInterval: 15_000, retry: false }),
  });
  // A payment that is decided leaves its list: only all of them tell how, and maybe long after its sheet has closed.
  const all = useLiveQuery({ ...upiClaimsQuery(open), enabled: deciding !== null }, 15);
  const writeTo = useRecordWrites(together(claims, all), useRefreshProperty());
  const isResting = useJustChanged(claims.data?.map((claim) => [claim.id, claimActions(claim, scope)]));
  if (deciding && !asked && !writeTo(deciding).isBusy) setDeciding(null);

  const askedNow = asked && claims.data?.find(({ id }) => id === asked.claim.id);
  const decision = asked && writeTo(asked.claim.id);
  const isBusy = !!decision?.isBusy;
  useStayWhile(!!decision?.isSending);

  function approve({ id, utr, order }: UpiClaim) {
    writeTo(id).run(() => opsService.approveUpiPayment(propertyId, id), {
      isDone: ([, now]) => statusOf(id, now) === 'approved',
      failed: (failure, now) =>
        decidedText(id, now) ?? (isUnanswered(failure) ? NO_ANSWER : apiError(failure)),
      onFailed(failure) {
        close();
        if (failure.startsWith(NO_ANSWER)) showAlert('No answer from the server', NO_ANSWER);
        else showAlert('Not approved', failure);
      },
      onDone(reply) {
        close();
        if (reply && reply.status !== 'approved') showAlert('Not approved', nowText(reply.status));
        else {
          const number = order ? `${order.orderNumber} ` : '';
          showAlert('Payment approved', `Order ${number}is paid by UPI (UTR ${utr}).`);
        }
      },
    });
  }

  function reject(claim: UpiClaim, reason: string) {
    const { id } = claim;
    writeTo(id).run(() => opsService.rejectUpiPayment(propertyId, id, reason), {
      isDone: ([, now]) => statusOf(id, now) === 'rejected',
      failed: (failure, now) => decidedText(id, now) ?? apiError(failure),
      onFailed: (failure) => showAlert('Not rejected', failure),
      onDone() {
        close();
        showAlert(
          'Rejected',
          claimProblem(claim)
            ? 'Refund the guest if the money arrived.'
            : 'The guest sees your reason and can pay again.',
        );
      },
    });
  }

  return (
    <>
      <LoadedList
        query={claims}
        failed="Could not load payments"
        title="UPI payments"
        subtitle={property.name}
        top={<Segmented options={TABS} value={tab} onChange={setTab} />}
        columnWidth={340}
        head={
          <>
            {tab === 'pending' && (
              <Notice
                tone="info"
                title="Check every payment in the hotel’s account"
                message="Open the hotel’s bank or UPI app and find each credit by its UTR and amount. Approve only what you can see there. A screenshot alone is not proof."
              />
            )}
            {!can(PERMS.FNB_SETTLE) && (
              <Notice
                tone="warning"
                title="View only"
                message="Approving and rejecting payments needs the settle permission."
              />
            )}
          </>
        }
        items={claims.data}
        listKey={tab}
        keyOf={({ id }) => id}
        empty={
          !claims.isError && <Notice title={tab === 'pending' ? 'Nothing to check' : `No ${tab} payments`} />
        }
        renderItem={(claim) => {
          const write = writeTo(claim.id);
          const actions = claimActions(claim, scope);
          const button = { disabled: isResting || write.isBusy, style: styles.button };
          return (
            <ClaimCard claim={claim}>
              <WriteNotice write={{ ...write, failure: null }} />
              {(actions.length > 0 || canSeeProof(claim, scope)) && (
                <View style={styles.actions}>
                  {canSeeProof(claim, scope) && (
                    <Button
                      title="Screenshot"
                      variant="outline"
                      size="sm"
                      disabled={button.disabled}
                      onPress={() => setAsked({ to: 'look', claim })}
                    />
                  )}
                  {actions.length > 0 && (
                    <View style={styles.buttons}>
                      {actions.includes('reject') && (
                        <Button
                          {...button}
                          title="Reject"
                          variant="danger"
                          onPress={() => decide('reject', claim)}
                        />
                      )}
                      {actions.includes('approve') ? (
                        <Button
                          {...button}
                          title="Approve"
                          variant="accent"
                          onPress={() => decide('approve', claim)}
                        />
                      ) : (
                        <View style={styles.button} />
                      )}
                    </View>
                  )}
                </View>
              )}
            </ClaimCard>
          );
        }}
      />
      {asked?.to === 'approve' && (
        <ApproveSheet
          claim={askedNow ?? asked.claim}
          problem={
            isBusy
              ? null
              : askedNow
                ? claimProblem(askedNow)
                : 'Somebody else has approved or rejected this payment meanwhile.'
          }
          isSending={isBusy}
          onApprove={() => approve(askedNow ?? asked.claim)}
          onClose={close}
        />
      )}
      {asked?.to === 'reject' && (
        <ReasonSheet
          visible
          title={`Reject ${money(asked.claim.amount)}`}
          message="Tell the guest why, e.g. “No credit with this UTR” or “Amount is different”."
          confirmLabel="Reject payment"
          validate={reasonIssue}
          busy={isBusy}
          onConfirm={(reason) => reject(asked.claim, reason)}
          onClose={close}
        />
      )}
      {asked?.to === 'look' && <ProofSheet claim={asked.claim} onClose={close} />}
    </>
  );
}

const styles = StyleSheet.create({
  actions: { gap: 12 },
  // Each in the same place on every card, whatever else that offers.
  buttons: { flexDirection: 'row', gap: 12 },
  button: { flex: 1 },
});
