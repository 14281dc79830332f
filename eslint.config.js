import angular from 'angular-eslint';
import tseslint from 'typescript-eslint';

const ownLife = (what) =>
  `${what} outlives the screen that starts it: use lifetime() of the kit, or takeUntilDestroyed() in Angular.`;

const renamedDecorator = {
  selector:
    'ImportDeclaration[source.value=/^@angular\\u002f/] > ImportSpecifier[imported.name=/^(Injectable|Component|Directive|Pipe|NgModule|inject)$/]:not([local.name=/^(Injectable|Component|Directive|Pipe|NgModule|inject)$/])',
  message: "Rename the kit's import instead: a renamed decorator of Angular fails at run time.",
};

export default tseslint.config(
  { ignores: ['dist/', 'node_modules/', '.angular/', '.tmp/', 'native/build/'] },
  {
    files: ['**/*.ts'],
    extends: [
      tseslint.configs.recommended,
      tseslint.configs.stylistic,
      angular.configs.tsRecommended,
    ],
    processor: angular.processInlineTemplates,
    linterOptions: { reportUnusedDisableDirectives: 'error' },
    rules: {
      '@typescript-eslint/consistent-type-imports': ['error', { fixStyle: 'inline-type-imports' }],
      '@typescript-eslint/consistent-type-definitions': 'off',
      '@typescript-eslint/no-unused-vars': [
        'error',
        { argsIgnorePattern: '^_', ignoreRestSiblings: true },
      ],
      // Rules that take the kit's decorators for Angular's.
      '@angular-eslint/component-selector': 'off',
      '@angular-eslint/component-class-suffix': 'off',
      '@angular-eslint/directive-class-suffix': 'off',
      '@angular-eslint/directive-selector': 'off',
      '@angular-eslint/prefer-standalone': 'off',
      '@angular-eslint/use-pipe-transform-interface': 'off',
      '@angular-eslint/no-inputs-metadata-property': 'off',
      eqeqeq: ['error', 'always', { null: 'ignore' }],
      'no-console': 'off',
      'no-restricted-imports': [
        'error',
        {
          name: 'angular',
          importNames: ['default'],
          message: 'Import it from the kit: each further import costs the start of the page.',
        },
      ],
      'no-restricted-syntax': ['error', renamedDecorator],
    },
  },
  { files: ['app/kit/**'], rules: { 'no-restricted-imports': 'off' } },
  {
    files: ['app/**/*.{component,components,directive,directives}.ts'],
    rules: {
      // A later block replaces the whole rule of an earlier one.
      'no-restricted-syntax': [
        'error',
        renamedDecorator,
        {
          selector:
            "CallExpression[callee.property.name='subscribe']:not(:has(CallExpression[callee.name='takeUntilDestroyed']))",
          message: ownLife('A subscription'),
        },
        {
          selector:
            'CallExpression[callee.name=/^(setTimeout|setInterval)$/], CallExpression[callee.property.name=/^(\\u0024timeout|\\u0024interval)$/]',
          message: ownLife('A timer'),
        },
      ],
    },
  },
);
