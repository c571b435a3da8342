import { useState, type ReactNode } from 'react';
import { Text, TextInput, View } from 'react-native';
import { Badge } from './badge';
import { Button } from './button';
import { Card } from './card';
import { Chip } from './chip';
import { ChoiceCard, RadioMark } from './choice-card';
import { DateField } from './date-field';
import { EmptyState } from './empty-state';
import { Divider, FactRow } from './fact-row';
import { Field } from './field';
import { FieldRow } from './field-row';
import { FormError } from './form-error';
import { Header } from './header';
import { Hint } from './hint';
import { INPUT } from './input-kinds';
import { Kpi, KpiRow } from './kpi';
import { LoadError, LoadErrorCard } from './load-error';
import { Loading } from './loading';
import { ModuleLink } from './module-link';
import { Notice } from './notice';
import { NumberTextInput } from './number-text-input';
import { OpsScreen } from './ops-screen';
import { opsStyles } from './ops-styles';
import { Pill } from './pill';
import { ReasonSheet } from './reason-sheet';
import { Row } from './row';
import { ScreenSpinner } from './screen-spinner';
import { Section } from './section';
import { Segmented } from './segmented';
import { Sheet } from './sheet';
import { sheetStyles } from './sheet-styles';
import { Skeleton } from './skeleton';
import { TextField } from './text-field';
import { Toggle } from './toggle';
import type { Tone } from './tones';

const TONES: Tone[] = ['neutral', 'success', 'warning', 'danger', 'info', 'accent'];
const LONG = 'Housekeeping follow-up for the Thiruvananthapuram riverside annexe, second floor';
const nothing = () => undefined;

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
  const variants = ['primary', 'accent', 'secondary', 'outline', 'danger'] as const;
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

function Labels() {
  const variants = ['success', 'warning', 'danger', 'info', 'gold', 'neutral'];
  return (
    <Section title="Badge and pill">
      <Wrap>
        {variants.map((variant) => (
          <Badge key={variant} label={variant} variant={variant} />
        ))}
        <Badge label="medium size" variant="info" size="medium" />
        <Badge label="large size" variant="info" size="large" />
      </Wrap>
      <Wrap>
        {TONES.map((tone) => (
          <Pill key={tone} text={tone} tone={tone} />
        ))}
        <Pill text={LONG} tone="info" />
      </Wrap>
      <View style={[opsStyles.card, { marginTop: 12 }]}>
        <Row style={{ justifyContent: 'space-between' }}>
          <Text style={[opsStyles.title, { flexShrink: 1 }]}>Room 204, Meera Krishnan</Text>
          <Pill text="In house" tone="success" />
        </Row>
        <Text style={opsStyles.caption}>2 nights, leaves tomorrow</Text>
        <View style={opsStyles.actions}>
          <Button title="Check out" size="sm" onPress={nothing} />
          <Button title="Extend" size="sm" variant="secondary" onPress={nothing} />
          <Button title="Move" size="sm" variant="secondary" onPress={nothing} />
        </View>
      </View>
    </Section>
  );
}

function Cards() {
  const [way, setWay] = useState('Pay now');
  return (
    <Section title="Cards">
      <View style={{ gap: 12 }}>
        <Card title="Stay" right={<Pill text="Confirmed" tone="success" />}>
          <FactRow label="Room" value={LONG} />
          <FactRow label="Balance due" value="₹2,400.00" tone="warning" />
          <Divider />
          <FactRow label="Total" value="₹12,400.00" strong />
        </Card>
        {TONES.map((tone) => (
          <Card key={tone} tone={tone} title={`Tone: ${tone}`} />
        ))}
        <View role="radiogroup" aria-label="Payment" style={{ gap: 10 }}>
          {['Pay now', 'Pay at the hotel'].map((one) => (
            <ChoiceCard key={one} chosen={one === way} spokenLabel={one} onPress={() => setWay(one)}>
              <Row>
                <RadioMark chosen={one === way} />
                <Text style={opsStyles.title}>{one}</Text>
              </Row>
            </ChoiceCard>
          ))}
        </View>
      </View>
    </Section>
  );
}

function Figures() {
  return (
    <Section title="Figures">
      <KpiRow>
        <Kpi label="Occupancy" value="84%" hint="42 of 50 rooms" />
        <Kpi label="Overdue" value={3} tone="danger" />
        <Kpi label="Revenue today" value="₹12,34,567.00" hint={LONG} tone="success" />
        <Kpi label="Arrivals" value={0} />
      </KpiRow>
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

function Choices() {
  const [tab, setTab] = useState('all');
  const [chip, setChip] = useState('Double');
  const tabs = ['all', 'arrivals', 'departures', 'in house', 'no-shows'];
  return (
    <Section title="Choices">
      <Segmented options={tabs.map((value) => ({ value, label: value }))} value={tab} onChange={setTab} />
      <View style={opsStyles.wrap}>
        {['Single', 'Double', 'Twin', 'A', LONG].map((label) => (
          <Chip key={label} label={label} active={chip === label} onPress={() => setChip(label)} />
        ))}
        <Chip label="Disabled" disabled onPress={nothing} />
        <Chip label="Disabled, active" active disabled onPress={nothing} />
      </View>
      <View style={{ marginTop: 16 }}>
        <ModuleLink
          title="Front desk"
          hint="Arrivals, departures and the house"
          badge={12}
          onPress={nothing}
        />
        <ModuleLink title={LONG} hint={LONG} badge={0} onPress={nothing} />
        <ModuleLink title="Reports" onPress={nothing} />
      </View>
    </Section>
  );
}

function Fields() {
  const [email, setEmail] = useState('meera@example');
  const [password, setPassword] = useState('correct horse');
  return (
    <Section title="Text fields">
      <TextField label="Name" placeholder="As on your ID" hint="The hotel greets you by it" />
      <TextField
        {...INPUT.email}
        label="E-mail"
        value={email}
        onChangeText={setEmail}
        error="Enter a valid e-mail address."
      />
      <TextField
        label="Password"
        labelRight={<Text style={{ color: '#0F766E' }}>Forgot Password?</Text>}
        password
        value={password}
        onChangeText={setPassword}
      />
      <TextField label="Read only" value="Cannot be edited" editable={false} />
      <FormError>The profile could not be saved.</FormError>
    </Section>
  );
}

function Forms() {
  const [count, setCount] = useState(2);
  const [rate, setRate] = useState(12.5);
  const [from, setFrom] = useState('2028-03-05');
  const [until, setUntil] = useState('');
  const [on, setOn] = useState(true);
  return (
    <Section title="Forms">
      <Field label="Guest">
        <TextInput style={opsStyles.input} placeholder="Name or phone" />
      </Field>
      <Hint>Searches past stays too</Hint>
      <FieldRow>
        <Field label="Rooms (1 to 10)" flex>
          <NumberTextInput style={opsStyles.input} min={1} max={10} value={count} onValueChange={setCount} />
        </Field>
        <Field label="Commission rate for this agent" flex>
          <NumberTextInput style={opsStyles.input} integer={false} value={rate} onValueChange={setRate} />
        </Field>
      </FieldRow>
      <FieldRow>
        <View style={{ flex: 1 }}>
          <DateField label="From" value={from} onChange={setFrom} required />
        </View>
        <View style={{ flex: 1 }}>
          <DateField label="Bookable until" value={until} onChange={setUntil} minimumDate={from} clearable />
        </View>
      </FieldRow>
      <Text style={[sheetStyles.error, { marginBottom: 12 }]}>Choose the last day.</Text>
      <Toggle label="Active" hint="Inactive items are hidden from lists." value={on} onChange={setOn} />
      <Toggle label={LONG} hint={LONG} value={false} onChange={nothing} />
      <Toggle label="Disabled" value disabled onChange={nothing} />
    </Section>
  );
}

function Sheets() {
  const [open, setOpen] = useState<'short' | 'long' | 'reason' | null>(null);
  const close = () => setOpen(null);
  return (
    <Section title="Sheets">
      <View style={opsStyles.actions}>
        <Button title="Short sheet" variant="secondary" onPress={() => setOpen('short')} />
        <Button title="Long sheet" variant="secondary" onPress={() => setOpen('long')} />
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

function Wrap({ children }: { children: ReactNode }) {
  return <View style={[opsStyles.actions, { alignItems: 'center' }]}>{children}</View>;
}
