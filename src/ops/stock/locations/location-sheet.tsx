import { useState } from 'react';
import { Text } from 'react-native';
import { showAlert } from '@/core/device/alert';
import { addedSince } from '@/core/domain/added-since';
import { SubmitButton } from '@/core/form/submit-button';
import { useNewRecordForm, useRecordForm } from '@/core/form/use-record-form';
import type { Form } from '@/core/form/use-write-form';
import { Loaded } from '@/core/query/loaded';
import { together, type Reading } from '@/core/query/reading';
import { Field } from '@/core/ui/fields/field';
import { Hint } from '@/core/ui/fields/hint';
import { RadioChips } from '@/core/ui/fields/radio-chips';
import { TextField } from '@/core/ui/fields/text-field';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { Sheet } from '@/core/ui/screen/sheet';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { Outlet } from '../../core/records/menu';
import type { StockLocation } from '../../core/records/stock';
import { useStockKeys } from '../stock-queries';
import {
  buildLocation,
  LOCATION_TYPES,
  locationForm,
  outletTakenBy,
  suggestCode,
  type LocationForm,
} from './location-rules';

interface LocationSheetProps {
  /** Null for a new one. */
  location: StockLocation | null;
  locations: Reading<StockLocation[]>;
  /** Null for whoever may not link them. */
  outlets: Reading<Outlet[]> | null;
  onClose: () => void;
}

export function LocationSheet({ location, locations, outlets, onClose }: LocationSheetProps) {
  const shown = outlets ? together(locations, outlets) : together(locations);
  return (
    <Sheet visible title={location ? `Edit ${location.name}` : 'New location'} onClose={onClose}>
      <Loaded<[StockLocation[], Outlet[]?]> query={shown} failed="Could not load locations" afresh>
        {([all, listed = null]) => {
          const editor = { query: locations, all, outlets: listed, onDone: onClose };
          return location ? <EditedLocation {...editor} location={location} /> : <NewLocation {...editor} />;
        }}
      </Loaded>
    </Sheet>
  );
}

interface EditorProps {
  query: Reading<StockLocation[]>;
  all: StockLocation[];
  outlets: Outlet[] | null;
  onDone: () => void;
}

function NewLocation({ query, all, outlets, onDone }: EditorProps) {
  const { propertyId } = useOpenProperty();
  const [isCodeTyped, setIsCodeTyped] = useState(false);
  const form = useNewRecordForm(query, locationForm(), {
    target: ['stock', propertyId, 'new location'],
    refresh: useStockKeys().refreshAll,
    failed: 'Not saved',
    isDone: (now, before, { code }) => addedSince(before, now).some((one) => one.code === code.trim()),
    onDone() {
      showAlert('Location added');
      onDone();
    },
  });

  function add() {
    const body = buildLocation(form.entries, null, all, outlets ?? []);
    if (!body.ok) return form.refuse(body.error, body.field);
    form.send(() => opsService.createStockLocation(propertyId, body.value));
  }
  return (
    <>
      <TextField
        {...NAME}
        {...form.text('name')}
        onChangeText={(name) => form.edit({ name, ...(!isCodeTyped && { code: suggestCode(name) }) })}
      />
      <TextField
        label="Code"
        aria-label="Location code"
        placeholder="KITCHEN"
        maxLength={20}
        autoCapitalize="characters"
        autoCorrect={false}
        {...form.text('code')}
        onChangeText={(code) => {
          setIsCodeTyped(true);
          form.edit({ code: code.toUpperCase() });
        }}
      />
      <Use form={form} all={all} outlets={outlets} />
      <SubmitButton form={form} title="Add location" onPress={add} />
    </>
  );
}

function EditedLocation({
  query,
  all,
  outlets,
  location,
  onDone,
}: EditorProps & { location: StockLocation }) {
  const { propertyId } = useOpenProperty();
  const storedIn = (list: StockLocation[]) => list.find(({ id }) => id === location.id) ?? location;
  const form = useRecordForm(
    query,
    all,
    (list) => locationForm(storedIn(list)),
    (entries, list) => buildLocation(entries, storedIn(list), list, outlets ?? []),
    {
      sendsOnlyChanges: true,
      refresh: useStockKeys().refreshAll,
      failed: 'Not saved',
      onDone() {
        showAlert('Location saved');
        onDone();
      },
    },
  );

  const save = () => form.send((changes) => opsService.updateStockLocation(propertyId, location.id, changes));
  return (
    <>
      <TextField {...NAME} {...form.text('name')} />
      <Field label="Code">
        <Text style={opsStyles.title}>{location.code}</Text>
      </Field>
      <Use form={form} all={all} outlets={outlets} ownId={location.id} />
      <SubmitButton form={form} title="Save" onPress={save} />
    </>
  );
}

const NAME = {
  label: 'Name',
  'aria-label': 'Location name',
  placeholder: 'e.g. Main kitchen',
  maxLength: 100,
  autoCapitalize: 'sentences',
} as const;

const NO_OUTLET = '';

interface UseProps extends Pick<EditorProps, 'all' | 'outlets'> {
  form: Form<LocationForm, never>;
  ownId?: string;
}

/** What kind of place it is, and whose sales draw from it. */
function Use({ form: { entries, edit, choice, isLocked }, all, outlets, ownId }: UseProps) {
  return (
    <>
      <RadioChips label="Type" options={LOCATION_TYPES} {...choice('type')} />
      {outlets ? (
        <>
          <RadioChips
            label="Outlet that draws from here"
            options={[
              { value: NO_OUTLET, label: 'None' },
              ...outlets.map(({ id, name }) => {
                const taken = outletTakenBy(id, all, ownId);
                return {
                  value: id,
                  label: taken ? `${name} (${taken.name})` : name,
                  disabled: taken !== null,
                };
              }),
            ]}
            value={entries.outletId ?? NO_OUTLET}
            onChange={(outletId) => edit({ outletId: outletId || null })}
            disabled={isLocked}
          />
          <Hint>
            Each outlet draws from one location. An outlet already linked elsewhere shows where in brackets.
          </Hint>
        </>
      ) : (
        <Field label="Outlet that draws from here">
          <Text style={opsStyles.caption}>Linking an outlet needs restaurant access. Ask a manager.</Text>
        </Field>
      )}
    </>
  );
}
