import { StyleSheet, View } from 'react-native';
import { roleLabel } from '@/core/domain/operations/ops-permissions';
import { personName } from '@/core/format/words';
import { Pill } from '@/core/ui/cards/pill';
import { RecordCard } from '@/core/ui/cards/record-card';
import type { StaffProfile } from '../../core/records/staff';

export function ProfileCard({ profile }: { profile: StaffProfile }) {
  const { role, jobTitle, staffCode, loginId, aadhaarMasked } = profile;
  return (
    <View style={styles.place}>
      <RecordCard
        title={personName(profile)}
        caption={[roleLabel(role), jobTitle].filter(Boolean).join(' · ')}
      >
        <View style={styles.badges}>
          {!!staffCode && <Pill text={`Staff ID ${staffCode}`} tone="accent" />}
          {!!loginId && <Pill text={`Login ID ${loginId}`} tone="info" />}
          {!!aadhaarMasked && <Pill text={`Aadhaar ${aadhaarMasked}`} />}
        </View>
      </RecordCard>
    </View>
  );
}

const styles = StyleSheet.create({
  place: { marginBottom: 8 },
  badges: { flexDirection: 'row', flexWrap: 'wrap', gap: 6, marginTop: 8 },
});
