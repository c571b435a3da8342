/*
 * Lets a member's photo and Aadhaar card image be added, replaced, viewed and deleted, the full
 * Aadhaar number be shown on request, and the password sheet be opened. An upload goes from the
 * picker through `checkPicked` to a write for that kind of document; a deletion goes through the
 * same sort of write after a question. The writes share one callback that refreshes the staff list
 * and both images, and the flags in that list tell whether a change has arrived. The revealed
 * number stays apart, in the state of its own component.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { actionError } from '@/core/api/api-error';
import { showAlert } from '@/core/device/alert';
import { deletePickedCopy } from '@/core/device/delete-picked-copy';
import type { PickedAsset } from '@/core/device/photo-library';
import { usePhotoPicker } from '@/core/photos/photo-picker';
import type { Reading } from '@/core/query/reading';
import { Button } from '@/core/ui/button';
import { ProtectedImage, refreshProtectedImage } from '@/core/ui/cards/protected-image';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { useRecordWrites } from '@/core/write/use-record-writes';
import { useSingleTask } from '@/core/write/use-single-task';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { StaffMember } from '../../core/records/staff';
import type { StaffDocumentKind } from '../../core/service/closed-values';
import { staffDocumentUpload } from '../identity-rules';
import { ResetPasswordSheet } from './reset-password-sheet';
import { useRefreshStaff } from './staff-queries';

/**
 * Ties a document kind to the member's flag that says it is stored, and to its texts. `as const`
 * keeps the flags as literal keys, which lets `member[DOCUMENTS[kind].flag]` be checked as a real
 * field of the member.
 */
const DOCUMENTS = {
  photo: { flag: 'hasPhoto', add: 'Add photo', replace: 'Change photo', question: 'Delete the photo?' },
  aadhaar: {
    flag: 'hasAadhaarImage',
    add: 'Add Aadhaar card',
    replace: 'Replace Aadhaar card',
    question: 'Delete the Aadhaar card image?',
  },
} as const;

/**
 * Given to the picker as its check. A refused file's copy is deleted at once, since `upload`
 * deletes only what it has sent; an accepted file keeps its copy until then. The result is handed
 * back either way, so the refusal isn't lost.
 */
function checkPicked(picked: PickedAsset) {
  const photo = staffDocumentUpload(picked);
  if (!photo.ok) deletePickedCopy(picked.uri);
  return photo;
}

interface StaffIdentityProps {
  /**
   * The whole list and not just the member, because the writes look for their outcome in it.
   */
  query: Reading<StaffMember[]>;
  member: StaffMember;
}

/** The member's photo, identity card and password. Nothing of it is kept on the phone. */
export function StaffIdentity({ query, member }: StaffIdentityProps) {
  const { propertyId } = useOpenProperty();
  const { memberId } = member;
  const refreshStaff = useRefreshStaff();
  // Only the wish to see the card. The image is drawn if `hasAadhaarImage` is true as well, so a
  // card that is gone disappears even while this is still true.
  const [isCardShown, setIsCardShown] = useState(false);
  const [isResetting, setIsResetting] = useState(false);
  const picker = usePhotoPicker(checkPicked, { title: 'Photo', quality: 0.8 });
  // The kind last asked for. One picker serves both kinds, so this tells which of the two upload
  // buttons shows that picking is under way.
  const [picked, setPicked] = useState<StaffDocumentKind>();

  // Made from property, member and kind alone. A replaced picture is asked for with the same three
  // values, so the images have to be refreshed after a write.
  const addressOf = (kind: StaffDocumentKind) => opsService.staffDocumentUrl(propertyId, memberId, kind);
  // The callback isn't told which kind was written, so it refreshes both images. `void` marks the
  // promises as deliberately not awaited.
  const writeTo = useRecordWrites(query, () => {
    void refreshStaff();
    void refreshProtectedImage(addressOf('photo'));
    void refreshProtectedImage(addressOf('aadhaar'));
  });
  // A member who is missing from the list counts as having no document: an upload is then not seen
  // as done, while a deletion is.
  const isStored = (members: StaffMember[], kind: StaffDocumentKind) =>
    members.some((one) => one.memberId === memberId && one[DOCUMENTS[kind].flag]);

  // The kind is set before the picker opens, so that the right button shows its progress from the
  // start.
  async function upload(kind: StaffDocumentKind) {
    setPicked(kind);
    const file = await picker.pick();
    // Without a file no write is started, and the stored document stays as it is.
    if (!file) return;
    // The closure keeps the member as it was when the button was pressed. With `hasPhoto` false
    // then, a later true proves the upload; had it been true already, it would prove nothing and
    // `isDone` is left out.
    const isNew = !member[DOCUMENTS[kind].flag];
    const send = () => opsService.uploadStaffDocument(propertyId, memberId, kind, file);
    // `finally` deletes the copy after success and failure alike and still passes the outcome on.
    // A new attempt therefore has to begin with the picker again, as the file behind `file.uri` is
    // no longer meant to exist.
    writeTo(kind).run(() => send().finally(() => deletePickedCopy(file.uri)), {
      // Whether an existing picture has been replaced can't be seen in the list.
      ...(isNew && { isDone: (members) => isStored(members, kind) }),
      onFailed: (failure) => showAlert('Not uploaded', failure),
    });
  }

  function remove(kind: StaffDocumentKind) {
    writeTo(kind).run(() => opsService.removeStaffDocument(propertyId, memberId, kind), {
      question: {
        title: DOCUMENTS[kind].question,
        confirmLabel: 'Delete',
        cancelLabel: 'Keep',
        destructive: true,
      },
      // The reverse of the test for an upload: done as soon as the list no longer carries the
      // flag.
      isDone: (members) => !isStored(members, kind),
      // Without this the wish to see the card would outlive the card, and one added later would
      // open by itself. It runs after a photo is deleted too, as both kinds take this path.
      onDone: () => setIsCardShown(false),
      onFailed: (failure) => showAlert('Not removed', failure),
    });
  }

  // With a photo, the photo's buttons stand beside the picture, so the Aadhaar button takes a
  // whole row; without one it shares the row with "Add photo". Both upload buttons are disabled
  // while the picker is open, but only the one that was pressed shows as loading.
  const uploadButton = (kind: StaffDocumentKind) => (
    <Button
      style={[styles.button, kind === 'aadhaar' && member.hasPhoto && styles.wholeRow]}
      title={member[DOCUMENTS[kind].flag] ? DOCUMENTS[kind].replace : DOCUMENTS[kind].add}
      variant="outline"
      size="sm"
      loading={writeTo(kind).isBusy || (picker.picking && picked === kind)}
      disabled={picker.picking}
      onPress={() => void upload(kind)}
    />
  );
  // Disabled by the write of its own kind, which may be an upload as well as a deletion, so a
  // document isn't deleted while it is being replaced.
  const deleteButton = (kind: StaffDocumentKind, title: string) => (
    <Button
      style={styles.button}
      title={title}
      variant="secondary"
      size="sm"
      disabled={writeTo(kind).isBusy}
      onPress={() => remove(kind)}
    />
  );

  // The key on `AadhaarNumber` is the masked number: when that changes, the component mounts anew
  // and the digits revealed for the old number are dropped. `ResetPasswordSheet` is mounted only
  // while it is open, so what it holds doesn't last from one opening to the next.
  return (
    <View style={styles.block}>
      {member.hasPhoto && (
        <View style={styles.documents}>
          <ProtectedImage
            address={addressOf('photo')}
            label={`Photo of ${member.firstName}`}
            style={styles.photo}
          />
          <View style={styles.photoButtons}>
            {uploadButton('photo')}
            {deleteButton('photo', 'Delete photo')}
          </View>
        </View>
      )}
      <View style={styles.pairs}>
        {!member.hasPhoto && uploadButton('photo')}
        {uploadButton('aadhaar')}
        {member.hasAadhaarImage && (
          <>
            <Button
              title={isCardShown ? 'Hide card' : 'View card'}
              variant="secondary"
              size="sm"
              style={styles.button}
              onPress={() => setIsCardShown(!isCardShown)}
            />
            {deleteButton('aadhaar', 'Delete card')}
          </>
        )}
      </View>
      {isCardShown && member.hasAadhaarImage && (
        <ProtectedImage address={addressOf('aadhaar')} label="Aadhaar card image" style={styles.card} />
      )}
      {member.aadhaarOnFile && <AadhaarNumber key={member.aadhaarMasked} member={member} />}
      <Button
        title="Reset password"
        variant="outline"
        size="sm"
        style={styles.start}
        onPress={() => setIsResetting(true)}
      />
      {isResetting && <ResetPasswordSheet member={member} onClose={() => setIsResetting(false)} />}
    </View>
  );
}

/**
 * Shows the masked number, or "on file" if there is no mask, until `reveal` puts the digits in its
 * place. The button then goes, and only a new mount brings the masked text back.
 */
function AadhaarNumber({ member }: { member: StaffMember }) {
  const { propertyId } = useOpenProperty();
  const revealing = useSingleTask();
  // Only here, and never in the query cache, which would keep it after the editor is closed.
  const [number, setNumber] = useState<string | null>(null);

  async function reveal() {
    try {
      const digits = await opsService.revealAadhaar(propertyId, member.memberId);
      // Puts a space after four digits that have another digit behind them: 234567890124 becomes
      // "2345 6789 0124", with none at the end.
      setNumber(digits.replace(/\d{4}(?=\d)/g, '$& '));
    } catch (failure) {
      // `number` is still null here, so the button stays and the request can be repeated.
      showAlert('Not available', actionError(failure));
    }
  }

  return (
    <View style={styles.row}>
      <Text style={styles.number}>{`Aadhaar: ${number ?? (member.aadhaarMasked || 'on file')}`}</Text>
      {number === null && (
        <Button
          title="Show full number (logged)"
          variant="secondary"
          size="sm"
          loading={revealing.isRunning}
          onPress={() => revealing.run(reveal)}
        />
      )}
    </View>
  );
}

const { borderRadius } = THEME;

/**
 * With a basis of 40% two buttons and the gap of 8 fit in a row and `flexGrow` fills it up, while
 * a third wraps. At 50% the gap would make two too wide.
 */
const styles = StyleSheet.create({
  block: { gap: 12 },
  // The buttons go below what takes more room than a photo: the offer to load it again.
  documents: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  photo: { width: 72, height: 72, borderRadius: borderRadius.md },
  photoButtons: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignContent: 'center',
    gap: 8,
    flexGrow: 1,
    flexShrink: 1,
    flexBasis: 200,
  },
  pairs: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  // Two to a row.
  button: { flexGrow: 1, flexBasis: '40%', paddingHorizontal: 6 },
  wholeRow: { flexBasis: '100%' },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  card: { width: '100%', height: 220, borderRadius: borderRadius.md },
  number: { ...opsStyles.line, marginTop: 0, fontVariant: ['tabular-nums'] },
  start: { alignSelf: 'flex-start' },
});
