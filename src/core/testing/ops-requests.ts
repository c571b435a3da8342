import { captured } from './captured-requests';

export const PROPERTY = '0B9f3c1e-5d7a-4c7e-9a52-0c6a3a1c8d11';
export const ID = '3f2a9c1e-1111-4111-8111-111111111111';
export const OTHER = '3f2a9c1e-2222-4222-8222-222222222222';

/** The requests sent so far, below the property's path and with the ids by their names here. */
export const sentToProperty = () =>
  captured.requests.map((request) =>
    request.replace(`/ops/properties/${PROPERTY}`, '').replaceAll(ID, 'ID').replaceAll(OTHER, 'OTHER'),
  );
