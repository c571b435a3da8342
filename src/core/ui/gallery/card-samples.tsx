import { useState } from 'react';
import { Text, View } from 'react-native';
import { Button } from '../button';
import { Badge } from '../cards/badge';
import { Card } from '../cards/card';
import { Divider, FactRow } from '../cards/fact-row';
import { Figure, FigureRow, Kpi, KpiRow } from '../cards/kpi';
import { ModuleLink } from '../cards/module-link';
import { Pill } from '../cards/pill';
import { RecordCard } from '../cards/record-card';
import { Row } from '../cards/row';
import { Section } from '../cards/section';
import { EditDeleteButtons } from '../edit-delete-buttons';
import { Chip } from '../fields/chip';
import { ChoiceCard, RadioMark } from '../fields/choice-card';
import { RadioChips } from '../fields/radio-chips';
import { Segmented } from '../fields/segmented';
import { Stepper } from '../fields/stepper';
import { opsStyles } from '../screen/ops-styles';
import { Pager } from '../screen/pager';
import { SidewaysRow } from '../screen/sideways-row';
import { LONG, nothing, TONES, Wrap } from './samples';

export function Cards() {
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

export function Labels() {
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
      <View style={{ marginTop: 12 }}>
        <RecordCard
          title="Meera Krishnan"
          caption="2 nights, leaves tomorrow"
          right={<Pill text="In house" tone="success" />}
          edge="success"
          onPress={nothing}
          actions={
            <>
              <Button title="Check out" size="sm" onPress={nothing} />
              <Button title="Extend" size="sm" variant="secondary" onPress={nothing} />
            </>
          }
        >
          <Text style={opsStyles.line}>Asked for a late check-out.</Text>
        </RecordCard>
        <RecordCard
          title="Monsoon offer"
          actions={
            <EditDeleteButtons name="Monsoon offer" disabled={false} onEdit={nothing} onDelete={nothing} />
          }
        />
      </View>
    </Section>
  );
}

export function Figures() {
  return (
    <Section title="Figures">
      <KpiRow>
        <Kpi label="Occupancy" value="84%" hint="42 of 50 rooms" />
        <Kpi label="Overdue" value={3} tone="danger" />
        <Kpi label="Revenue today" value="₹12,34,567.00" hint={LONG} tone="success" />
        <Kpi label="Arrivals" value={0} />
      </KpiRow>
      <Card title="In a card">
        <FigureRow>
          <Figure label="New" value={3} tone="info" />
          <Figure label="Preparing" value={12} tone="warning" />
          <Figure label="Breaks" value="1h 05m" hint="2 breaks" />
          <Figure label="Late" value={0} />
        </FigureRow>
      </Card>
    </Section>
  );
}

const HOTELS = ['Lake Palace', LONG, 'Dune Camp', 'Hill House', 'Fort View'];

export function Choices() {
  const [tab, setTab] = useState('all');
  const [chip, setChip] = useState('Double');
  const [hotel, setHotel] = useState('Lake Palace');
  const [paidBy, setPaidBy] = useState('Cash');
  const [dishes, setDishes] = useState(1);
  const [day, setDay] = useState(5);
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
        <SidewaysRow shown={HOTELS.indexOf(hotel)}>
          {HOTELS.map((name) => (
            <Chip oneLine key={name} label={name} active={name === hotel} onPress={() => setHotel(name)} />
          ))}
        </SidewaysRow>
      </View>
      <View style={{ marginTop: 16 }}>
        <RadioChips
          label="Paid by"
          options={['Cash', 'UPI', 'Card'].map((value) => ({ value, label: value }))}
          value={paidBy}
          onChange={setPaidBy}
        />
      </View>
      <View style={{ gap: 12, marginVertical: 16 }}>
        <Stepper
          name="Paneer tikka"
          value={dishes}
          onLess={dishes > 0 ? () => setDishes(dishes - 1) : null}
          onMore={() => setDishes(dishes + 1)}
        />
        <Pager
          label={`0${day} Mar 2028`}
          previousTitle="‹ Prev"
          nextTitle="Next ›"
          previousSpoken="Previous day"
          nextSpoken="Next day"
          onPrevious={day > 1 ? () => setDay(day - 1) : null}
          onNext={day < 9 ? () => setDay(day + 1) : null}
        />
      </View>
      <View>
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
