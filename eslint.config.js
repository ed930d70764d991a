import angular from 'angular-eslint';
import tseslint from 'typescript-eslint';

/** From the ground up: a floor imports only those before it. */
const FLOORS = ['platform', 'core', 'api', 'auth', 'offline', 'shared', 'pages', 'shell'];
const DEEPEST_ROOM = 4;

/** Whoever moves pages by themselves lets taps through meanwhile, or closes a page that has come on top. */
const OWN_MOVES = {
  selector: 'CallExpression[callee.object.property.name="nav"][callee.property.name=/^(push|pop|insert|remove|set)/]',
  message: 'Pages come through openPage and go through StackedPage.',
};

/** Refuses the same addresses in `import … from` and in `import()`. */
function refuse(patterns) {
  const onDemand = ({ regex, message }) => ({ selector: `ImportExpression[source.value=/${regex.replaceAll('/', '\\u002F')}/]`, message });
  return { 'no-restricted-imports': ['error', { patterns }], 'no-restricted-syntax': ['error', OWN_MOVES, ...patterns.map(onDemand)] };
}

/** The rule for the files that lie `depth` folders deep in a floor, or in a feature. */
function importsOf(floor, depth) {
  const above = FLOORS.slice(FLOORS.indexOf(floor) + 1);
  return {
    files: [`src/app/${floor === 'pages' ? 'pages/*' : floor}/${'*/'.repeat(depth)}*.ts`],
    rules: refuse([
      ...above.map((upper) => ({ regex: `^@${upper}/`, message: `${floor} lies below ${upper}: move what both need down.` })),
      { regex: `^(\\./)?(\\.\\./){${depth}}\\.\\.(/|$)`, message: 'A relative path stays within its floor or feature: name the floor.' },
      { regex: '^@pages/[^/]+/(?!pages$)', message: 'A feature is entered through its index.ts or pages.ts.' },
    ]),
  };
}

export default tseslint.config(
  { ignores: ['dist/', '.angular/', 'node_modules/', 'public/', '.station/', 'android/', 'ios/'] },
  {
    files: ['**/*.ts'],
    extends: [...tseslint.configs.recommended, ...tseslint.configs.stylistic],
    rules: {
      '@typescript-eslint/no-explicit-any': 'off',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_' }],
      '@typescript-eslint/consistent-indexed-object-style': 'off',
      eqeqeq: 'error',
    },
  },
  {
    files: ['src/**/*.ts'],
    extends: [...angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    rules: {
      '@angular-eslint/component-class-suffix': 'off',
      '@angular-eslint/component-selector': 'off',
      '@angular-eslint/directive-selector': 'off',
      '@angular-eslint/no-output-on-prefix': 'off',
    },
  },
  FLOORS.flatMap((floor) => Array.from({ length: DEEPEST_ROOM + 1 }, (_, depth) => importsOf(floor, depth))),
  { files: ['src/**/*.html'], extends: [...angular.configs.templateRecommended] },
);
