import { useEffect, useRef, useState, type ComponentProps, type ReactNode } from 'react';
import { ScrollView, StyleSheet, Text } from 'react-native';
import { showAlert } from '@/core/device/alert';
import { ask } from '@/core/device/ask';
import type { Hotel } from '@/core/domain/hotels/hotel';
import { SubmitButton } from '@/core/form/submit-button';
import { useInputs } from '@/core/form/use-inputs';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { Segmented } from '@/core/ui/fields/segmented';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { THEME } from '@/core/ui/theme';
import { useSingleTask } from '@/core/write/use-single-task';
import { AdminTab } from './admin-tab';
import { AmenitiesTab } from './amenities-tab';
import { BasicTab } from './basic-tab';
import type { FormFields } from './form-fields';
import { LocationTab } from './location-tab';
import { PhotosTab } from './photos-tab';
import { PoliciesTab } from './policies-tab';
import {
  exampleRooms,
  exampleRoomsQuestion,
  PROPERTY_TABS,
  showsExampleRooms,
  validate,
  type PropertyIssue,
  type PropertyTab,
} from './property-form-rules';
import { RoomsTab } from './rooms-tab';
import { TaxTab } from './tax-tab';
import type { usePropertyPhotos } from './use-property-photos';

interface PropertyFormProps {
  title: string;
  subtitle?: string;
  /** What failed while the form stays. */
  notice?: ReactNode;
  isAdmin: boolean;
  /** The hotel that is edited; none while one is created. */
  hotel?: Hotel;
  form: Pick<FormFields, 'entries' | 'edit'> & ComponentProps<typeof SubmitButton>['form'];
  photos: ReturnType<typeof usePropertyPhotos>;
  /** Sends the entries, which have been checked. */
  onSave: () => void;
  onCancel: () => void;
}

/** The tabs of a property, new or stored, with the buttons below each of them. */
export function PropertyForm({
  title,
  subtitle,
  notice,
  isAdmin,
  hotel,
  form,
  photos,
  onSave,
  onCancel,
}: PropertyFormProps) {
  const { entries, edit } = form;
  const [tab, setTab] = useState<PropertyTab>('basic');
  const [issue, setIssue] = useState<PropertyIssue | null>(null);
  const [areExamplesMeant, setAreExamplesMeant] = useState(false);
  const asking = useSingleTask();
  const isLocked = form.submission.isBusy || photos.isUploading;
  const body = useRef<ScrollView>(null);
  const inputs = useInputs();
  /** Of the tab that is about to open. */
  const fieldToMend = useRef<string>(undefined);
  useEffect(() => {
    inputs.focus(fieldToMend.current);
    fieldToMend.current = undefined;
  });

  const fields: FormFields = {
    entries,
    edit,
    text: (name) => ({
      value: entries[name],
      onChangeText: (text) => edit({ [name]: text }),
      editable: !isLocked,
      ref: inputs.ref(name),
    }),
    refOf: inputs.ref,
    isLocked,
  };

  function openTab(next: PropertyTab) {
    setTab(next);
    body.current?.scrollTo({ y: 0, animated: false });
  }

  const askAboutRooms = () =>
    asking.run(async () => {
      const areMeant = await ask(exampleRoomsQuestion(entries));
      setAreExamplesMeant(areMeant);
      if (areMeant) onSave();
      else openTab('rooms');
    });

  function handleSubmit() {
    const found = validate(entries);
    setIssue(found);
    if (found) {
      showAlert('Validation Error', found.message, [
        { text: 'OK', onPress: () => found.tab === tab && inputs.focus(found.field) },
      ]);
    } else if (!hotel && !areExamplesMeant && exampleRooms(entries).length > 0) askAboutRooms();
    else onSave();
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
                onAction={() => {
                  fieldToMend.current = issue.field;
                  openTab(issue.tab);
                }}
              />
            )}
          </>
        )
      }
    >
      {tab === 'basic' && <BasicTab {...fields} />}
      {tab === 'location' && <LocationTab {...fields} />}
      {tab === 'amenities' && <AmenitiesTab {...fields} />}
      {tab === 'rooms' && (
        <RoomsTab {...fields} isNew={!hotel} areExamples={showsExampleRooms(hotel, entries)} />
      )}
      {tab === 'policies' && (
        <PoliciesTab {...fields} isDepositLocked={!isAdmin && hotel?.paymentPolicyLockedByAdmin === true} />
      )}
      {tab === 'tax' && <TaxTab {...fields} />}
      {tab === 'media' && (
        <PhotosTab hotel={hotel} photos={photos.picked} onChange={photos.setPicked} isLocked={isLocked} />
      )}
      {tab === 'admin' && <AdminTab {...fields} />}

      {!!photos.step && (
        <Text accessibilityLiveRegion="polite" style={styles.step}>
          {photos.step}
        </Text>
      )}
      <SubmitButton
        atFoot
        form={form}
        title={hotel ? 'Save Changes' : 'Create Property'}
        variant="accent"
        loading={photos.isUploading}
        onPress={handleSubmit}
        beside={
          <Button
            title="Cancel"
            variant="secondary"
            disabled={isLocked && !form.submission.isOutdated}
            onPress={onCancel}
          />
        }
      />
    </OpsScreen>
  );
}

const styles = StyleSheet.create({
  step: { ...THEME.typography.body, marginTop: THEME.spacing.sm, textAlign: 'center' },
});
