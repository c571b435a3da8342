import { useState } from 'react';
import { Text, TextInput, View } from 'react-native';
import { Section } from '../cards/section';
import { DateField } from '../fields/date-field';
import { DateTextField } from '../fields/date-text-field';
import { Field } from '../fields/field';
import { FieldRow } from '../fields/field-row';
import { FormError } from '../fields/form-error';
import { Hint } from '../fields/hint';
import { INPUT } from '../fields/input-kinds';
import { NumberTextInput } from '../fields/number-text-input';
import { SearchField } from '../fields/search-field';
import { SearchLine } from '../fields/search-line';
import { TextField } from '../fields/text-field';
import { Toggle } from '../fields/toggle';
import { opsStyles } from '../screen/ops-styles';
import { LONG, nothing } from './samples';

export function Fields() {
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

export function Forms() {
  const [count, setCount] = useState(2);
  const [rate, setRate] = useState(12.5);
  const [from, setFrom] = useState('2028-03-05');
  const [until, setUntil] = useState('');
  const [on, setOn] = useState(true);
  const [search, setSearch] = useState('Rathore');
  return (
    <Section title="Forms">
      <Field label="Guest">
        <TextInput style={opsStyles.input} placeholder="Name or phone" />
      </Field>
      <Hint>Searches past stays too</Hint>
      <SearchField label="Search hotels" value={search} onChangeText={setSearch} isSearching />
      <SearchLine label="Search guests" placeholder="Name, email or phone" onSearch={nothing} />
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
      <DateTextField label="Arrives" />
      <Toggle label="Active" hint="Inactive items are hidden from lists." value={on} onChange={setOn} />
      <Toggle label={LONG} hint={LONG} value={false} onChange={nothing} />
      <Toggle label="Disabled" value disabled onChange={nothing} />
    </Section>
  );
}
