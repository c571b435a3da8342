const { defineConfig } = require('eslint/config');
const expo = require('eslint-config-expo/flat');

const subsystems = [
  'signin',
  'guest',
  'properties',
  'inventory',
  'reservations',
  'agent',
  'links',
  'admin',
  'ops',
];
const opsParts = ['front-office', 'fnb', 'stock', 'staff'];

const zone = (target, from, message) => ({ target: `./src/${target}`, from: `./src/${from}`, message });

module.exports = defineConfig([
  expo,
  { ignores: ['dist/**', 'build/**', 'android/**', '.expo/**'] },
  {
    files: ['**/*.ts', '**/*.tsx'],
    rules: {
      '@typescript-eslint/no-explicit-any': 'error',
      '@typescript-eslint/no-non-null-assertion': 'error',
      // A closed set is a record and, under the same name, the type of its values; the compiler sees real clashes.
      '@typescript-eslint/no-redeclare': 'off',
      // Members of a module are the compiler's to check.
      'import/namespace': 'off',
      'import/no-named-as-default-member': 'off',
      'import/order': [
        'error',
        {
          groups: ['builtin', 'external', 'internal', 'parent', 'sibling', 'index'],
          pathGroups: [{ pattern: '@/**', group: 'internal' }],
          'newlines-between': 'never',
          alphabetize: { order: 'asc', caseInsensitive: true },
          named: { enabled: true, types: 'types-last' },
        },
      ],
      'import/no-restricted-paths': [
        'error',
        {
          zones: [
            ...subsystems.map((name) => zone('core', name, 'core imports no subsystem')),
            zone('core', 'app', 'only the router loads route files'),
            ...subsystems.map((name) => zone(name, 'app', 'only the router loads route files')),
            ...opsParts.map((name) =>
              zone('ops/core', `ops/${name}`, 'ops/core is what the other ops folders stand on'),
            ),
          ],
        },
      ],
    },
  },
  {
    files: ['src/**/*.tsx'],
    ignores: ['**/*.web.tsx'],
    rules: {
      'no-restricted-syntax': [
        'error',
        {
          selector: 'JSXOpeningElement[name.name="Text"] > JSXAttribute[name.name="aria-live"]',
          message: 'a text on the phone only knows accessibilityLiveRegion',
        },
        {
          selector:
            'JSXOpeningElement[name.name=/^(Switch|ActivityIndicator)$/] > JSXAttribute[name.name="aria-label"]',
          message: 'this component on the phone only knows accessibilityLabel',
        },
      ],
    },
  },
  {
    files: ['src/**'],
    ignores: ['src/core/testing/**', '**/*.test.ts', '**/*.test.tsx'],
    rules: {
      'no-restricted-imports': [
        'error',
        {
          patterns: [
            {
              group: ['**/platform/*', '**/platform'],
              message: 'the app shares only wire types with the local platform',
            },
          ],
        },
      ],
    },
  },
]);
