import { useRef, useState, type ReactNode } from 'react';
import { ScrollView, StyleSheet, Text } from 'react-native';
import { showAlert } from '@/core/device/alert';
import type { Hotel } from '@/core/domain/hotels/hotel';
import { useEntries } from '@/core/form/use-entries';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { Row } from '@/core/ui/cards/row';
import { Segmented } from '@/core/ui/fields/segmented';
import { THEME } from '@/core/ui/theme';
import { AdminTab } from './admin-tab';
import { AmenitiesTab } from './amenities-tab';
import { BasicTab } from './basic-tab';
import type { FormFields } from './form-fields';
import { LocationTab } from './location-tab';
import { PhotosTab } from './photos-tab';
import { PoliciesTab } from './policies-tab';
import {
  PROPERTY_TABS,
  propertyEntries,
  propertyPayload,
  showsExampleRooms,
  validate,
  type PropertyIssue,
  type PropertyTab,
} from './property-form-rules';
import { RoomsTab } from './rooms-tab';
import { TaxTab } from './tax-tab';
import { usePropertySave, type PropertyPhotos } from './use-property-save';

interface PropertyFormProps {
  title: string;
  subtitle?: string;
  /** What failed while the form stays. */
  notice?: ReactNode;
  isAdmin?: boolean;
  mode: 'create' | 'edit';
  /** The hotel that is edited. */
  initialHotel?: Hotel;
  onSuccess: (hotel: Hotel) => void;
  onCancel: () => void;
}

/** Creates or edits a property. What the user has not touched follows `initialHotel` when that is read again. */
export function PropertyForm({
  title,
  subtitle,
  notice,
  isAdmin = false,
  mode,
  initialHotel,
  onSuccess,
  onCancel,
}: PropertyFormProps) {
  const hotel = mode === 'create' ? undefined : initialHotel;
  const { entries, edited, edit } = useEntries(propertyEntries(hotel));
  const [photos, setPhotos] = useState<PropertyPhotos>({ cover: null, gallery: [] });
  const [tab, setTab] = useState<PropertyTab>('basic');
  const [issue, setIssue] = useState<PropertyIssue | null>(null);
  const { save, isSaving, step } = usePropertySave({ isAdmin, hotel, onSuccess });
  const body = useRef<ScrollView>(null);

  const fields: FormFields = {
    entries,
    edit,
    text: (name) => ({
      value: entries[name],
      onChangeText: (text) => edit({ [name]: text }),
      editable: !isSaving,
    }),
    isLocked: isSaving,
  };

  function openTab(next: PropertyTab) {
    setTab(next);
    body.current?.scrollTo({ y: 0, animated: false });
  }

  function handleSubmit() {
    const found = validate(entries);
    setIssue(found);
    if (found) showAlert('Validation Error', found.message);
    else save(propertyPayload(entries, { isAdmin, hotel, edited }), edited, photos);
  }

  const tabs = PROPERTY_TABS.filter(({ value }) => isAdmin || value !== 'admin');
  const issueTab = tabs.find(({ value }) => value === issue?.tab);

  return (
    <OpsScreen
      title={title}
      subtitle={subtitle}
      scrollRef={body}
      top={
        <Segmented
          options={tabs.map(({ value, label, icon }) => ({ value, label: `${icon} ${label}` }))}
          value={tab}
          onChange={openTab}
        />
      }
      notice={
        (issue || notice) && (
          <>
            {notice}
            {issue && (
              <Notice
                tone="danger"
                title={`⚠️ ${issue.message}`}
                actionLabel={issueTab && issue.tab !== tab ? `Go to ${issueTab.label}` : undefined}
                onAction={() => openTab(issue.tab)}
              />
            )}
          </>
        )
      }
    >
      {tab === 'basic' && <BasicTab {...fields} />}
      {tab === 'location' && <LocationTab {...fields} />}
      {tab === 'amenities' && <AmenitiesTab {...fields} />}
      {tab === 'rooms' && <RoomsTab {...fields} areExamples={showsExampleRooms(hotel, edited)} />}
      {tab === 'policies' && (
        <PoliciesTab {...fields} isDepositLocked={!isAdmin && hotel?.paymentPolicyLockedByAdmin === true} />
      )}
      {tab === 'tax' && <TaxTab {...fields} />}
      {tab === 'media' && (
        <PhotosTab hotel={hotel} photos={photos} onChange={setPhotos} isLocked={isSaving} />
      )}
      {tab === 'admin' && <AdminTab {...fields} />}

      {!!step && (
        <Text accessibilityLiveRegion="polite" style={styles.step}>
          {step}
        </Text>
      )}
      <Row style={styles.footer}>
        <Button
          title="Cancel"
          variant="secondary"
          disabled={isSaving}
          onPress={onCancel}
          style={styles.cancel}
        />
        <Button
          title={mode === 'create' ? 'Create Property' : 'Save Changes'}
          variant="accent"
          loading={isSaving}
          onPress={handleSubmit}
          style={styles.save}
        />
      </Row>
    </OpsScreen>
  );
}

const styles = StyleSheet.create({
  step: { ...THEME.typography.body, marginTop: THEME.spacing.sm, textAlign: 'center' },
  footer: { marginTop: THEME.spacing.md },
  cancel: { flex: 1 },
  save: { flex: 2 },
});
