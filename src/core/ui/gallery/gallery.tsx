import { useState } from 'react';
import { Text, TextInput, View } from 'react-native';
import { FormSheet } from '@/core/form/form-sheet';
import { Button } from '../button';
import { Notice } from '../cards/notice';
import { Pill } from '../cards/pill';
import { Row } from '../cards/row';
import { Section } from '../cards/section';
import { Field } from '../fields/field';
import { TextField } from '../fields/text-field';
import { EmptyState } from '../screen/empty-state';
import { Header } from '../screen/header';
import { LoadError, LoadErrorCard } from '../screen/load-error';
import { Loading } from '../screen/loading';
import { OpsScreen } from '../screen/ops-screen';
import { opsStyles } from '../screen/ops-styles';
import { ReasonSheet } from '../screen/reason-sheet';
import { ScreenSpinner } from '../screen/screen-spinner';
import { Sheet } from '../screen/sheet';
import { Skeleton } from '../screen/skeleton';
import { Cards, Choices, Figures, Labels } from './card-samples';
import { Fields, Forms } from './field-samples';
import { LONG, nothing, TONES, Wrap } from './samples';

/** Every widget in each of its states, for looking at while working on them. */
export function Gallery() {
  const [refreshing, setRefreshing] = useState(false);
  const refresh = () => {
    setRefreshing(true);
    setTimeout(() => setRefreshing(false), 1000);
  };
  return (
    <OpsScreen
      title="Widget gallery"
      subtitle="Every widget in each of its states"
      rightAction={<Button title="Refresh" size="sm" variant="secondary" onPress={refresh} />}
      onRefresh={refresh}
      refreshing={refreshing}
      footer={
        <Row>
          <Button title="Hold" variant="secondary" onPress={nothing} style={{ flex: 1 }} />
          <Button title="Take payment" onPress={nothing} style={{ flex: 2 }} />
        </Row>
      }
    >
      <Headers />
      <Buttons />
      <Cards />
      <Labels />
      <Figures />
      <Notices />
      <Choices />
      <Fields />
      <Forms />
      <Sheets />
      <Waiting />
    </OpsScreen>
  );
}

function Headers() {
  return (
    <Section title="Header">
      <View style={{ gap: 8 }}>
        <Header title="Arrivals" />
        <Header
          title={LONG}
          subtitle={LONG}
          showBack
          onBack={nothing}
          rightAction={<Pill text="Live" tone="success" />}
        />
      </View>
    </Section>
  );
}

function Buttons() {
  const variants = ['primary', 'accent', 'secondary', 'outline', 'danger', 'dangerOutline', 'plain'] as const;
  return (
    <Section
      title="Button"
      right={<Button title="In a section" size="sm" variant="outline" onPress={nothing} />}
    >
      <Wrap>
        {variants.map((variant) => (
          <Button key={variant} title={variant} variant={variant} onPress={nothing} />
        ))}
        <Button title="Disabled" disabled onPress={nothing} />
        <Button title="Loading" loading onPress={nothing} />
        <Button title="Loading" variant="outline" loading onPress={nothing} />
      </Wrap>
      <Wrap>
        <Button title="Small" size="sm" onPress={nothing} />
        <Button title="Medium" onPress={nothing} />
        <Button title="Large" size="lg" onPress={nothing} />
        <Button title={LONG} onPress={nothing} />
      </Wrap>
    </Section>
  );
}

function Notices() {
  return (
    <Section title="Notices and empty lists">
      {TONES.map((tone) => (
        <Notice key={tone} tone={tone} title={`Tone: ${tone}`} />
      ))}
      <Notice
        tone="danger"
        title={LONG}
        message={`${LONG}. ${LONG}.`}
        actionLabel="Retry"
        onAction={nothing}
      />
      <LoadError title="Could not load the arrivals" error={null} onRetry={nothing} />
      <View style={{ gap: 8 }}>
        <LoadErrorCard title="Your bookings could not be loaded" error={null} onRetry={nothing} />
        <EmptyState title="No bookings yet" />
        <EmptyState
          title="Nothing matches your search"
          message="Try fewer words, or another date."
          actionLabel="Clear search"
          onAction={nothing}
        />
      </View>
    </Section>
  );
}

const FAILED_FORM = {
  question: null,
  submission: {
    isBusy: false,
    failure: 'There is a category with this name.',
    isOutdated: false,
    readAgain: nothing,
  },
};

function Sheets() {
  const [open, setOpen] = useState<'short' | 'long' | 'form' | 'reason' | null>(null);
  const close = () => setOpen(null);
  return (
    <Section title="Sheets">
      <View style={opsStyles.actions}>
        <Button title="Short sheet" variant="secondary" onPress={() => setOpen('short')} />
        <Button title="Long sheet" variant="secondary" onPress={() => setOpen('long')} />
        <Button title="Form" variant="secondary" onPress={() => setOpen('form')} />
        <Button title="Ask for a reason" variant="secondary" onPress={() => setOpen('reason')} />
      </View>
      <Sheet visible={open === 'short'} title="Night audit" onClose={close}>
        <Text style={opsStyles.title}>Closes the day and posts the room charges.</Text>
      </Sheet>
      <Sheet
        visible={open === 'long'}
        title={LONG}
        subtitle={LONG}
        onClose={close}
        footer={<Button title="Save" onPress={close} />}
      >
        {Array.from({ length: 12 }, (_, index) => (
          <Field key={index} label={`Line ${index + 1}`}>
            <TextInput style={opsStyles.input} />
          </Field>
        ))}
      </Sheet>
      {open === 'form' && (
        <FormSheet title="New category" saveLabel="Save" form={FAILED_FORM} onClose={close} onSave={close}>
          <TextField label="Name" placeholder="e.g. Starters" />
        </FormSheet>
      )}
      <ReasonSheet
        visible={open === 'reason'}
        title="Decline the request"
        message="The guest reads your reason."
        confirmLabel="Decline"
        validate={(text) => (text.trim() ? null : 'Give a reason.')}
        onConfirm={close}
        onClose={close}
      />
    </Section>
  );
}

function Waiting() {
  return (
    <Section title="Waiting">
      <Loading />
      <Loading label="" />
      <Row>
        <Skeleton width={56} height={56} radius={12} />
        <View style={{ flex: 1, gap: 8 }}>
          <Skeleton width="70%" />
          <Skeleton />
        </View>
      </Row>
      <View style={{ height: 160, marginTop: 16 }}>
        <ScreenSpinner />
      </View>
    </Section>
  );
}
