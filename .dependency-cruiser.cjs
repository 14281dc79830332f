/**
 * Configures dependency-cruiser, which reports an import that fits both the `from` and the `to` of
 * a rule. Two lists of path patterns feed the rules. The one here stands on both sides of
 * early-is-small, so a file added to it may be imported by the others, but may itself import only
 * them, types aside. SPARE exempts files from reached-from-main, which reports what no chain of
 * imports from main.ts or early.ts reaches. In features-through-index, `$1` repeats the two
 * folders captured in `from`, so a feature may import its own files. Type-only imports are seen
 * too, and pass where a rule excludes them.
 */
const EARLY = [
  '^app/(early|api/path-segment)\\.ts$',
  '^app/data/(cache/device-copy|device/native|environment/constants|requests/addresses|storage/device-storage)\\.ts$',
  '^app/shell/(modules/module-types|opening/(ask-early|load-anew)|splash/splash-notice)\\.ts$',
];

/** Whole files that no screen uses so far, kept for those who build one that does. */
const SPARE = [
  '^app/api/([^/]+-api|client)\\.ts$',
  '^app/features/agenda/documents/document-cards/document-links\\.component\\.ts$',
  '^app/features/agenda/maps/maps-module/maps-list\\.component\\.ts$',
  '^app/features/agenda/sessions/session-page/session-boards\\.component\\.ts$',
  '^app/features/directory/companies/company-card/company-parts\\.components\\.ts$',
  '^app/features/interaction/questions/(index|questions-module/board-list\\.component)\\.ts$',
  '^app/shared/pieces/',
  '^app/shared/theme/contrast\\.service\\.ts$',
];

/** Who may import whom. `npm run lint` prints the comment of a broken rule: it names the way out. */
module.exports = {
  forbidden: [
    {
      name: 'no-circle',
      comment:
        'Files import each other in a circle: move what both need into a file of its own, or look one up by name with inject().',
      severity: 'error',
      from: {},
      to: { circular: true, viaOnly: { dependencyTypesNot: ['type-only'] } },
    },
    {
      name: 'kit-stands-alone',
      comment: 'The kit knows nothing of this application: pass in what it needs.',
      severity: 'error',
      from: { path: '^app/kit/', pathNot: '\\.spec\\.ts$' },
      to: { path: '^app/(?!kit/)' },
    },
    {
      name: 'data-is-below',
      comment:
        'The data layer imports only kit, api and itself: look a service of another layer up by name with inject() or later().',
      severity: 'error',
      from: { path: '^app/data/', pathNot: '\\.spec\\.ts$' },
      to: { path: '^app/(shell|shared|features)/', dependencyTypesNot: ['type-only'] },
    },
    {
      name: 'features-by-name',
      comment:
        "Shell and shared reach a feature by name: inject('AgendaRoutes'), typed through Services. Only the start files import features.",
      severity: 'error',
      from: { path: '^app/(shell|shared)/', pathNot: '^app/shell/start/|\\.spec\\.ts$' },
      to: { path: '^app/features/', dependencyTypesNot: ['type-only'] },
    },
    {
      name: 'features-through-index',
      comment:
        "A feature uses another one through its index.ts, or names its state: it never imports the other's screens.",
      severity: 'error',
      from: { path: '^app/features/([^/]+/[^/]+)/', pathNot: '\\.spec\\.ts$' },
      to: {
        path: '^app/features/',
        pathNot: [
          '^app/features/$1/',
          '^app/features/[^/]+/[^/]+/index\\.ts$',
          '^app/features/[^/]+/[^/]+/[^/]+\\.(models|routes)\\.ts$',
        ],
        dependencyTypesNot: ['type-only'],
      },
    },
    {
      name: 'early-is-small',
      comment:
        'These files stand in the page itself, before its scripts: they import only each other. Move what both need into constants.ts.',
      severity: 'error',
      from: { path: EARLY },
      to: { path: '.', pathNot: EARLY, dependencyTypesNot: ['type-only'] },
    },
    {
      name: 'reached-from-main',
      comment:
        "Nothing imports this file, so the page knows nothing of it: a feature's module belongs into app/shell/start/features.ts, its search into search.screens.ts beside that, a screen into its feature's screens.ts.",
      severity: 'error',
      from: { path: '^app/(main|early)\\.ts$' },
      to: {
        path: '^app/.*\\.ts$',
        pathNot: ['\\.(spec|d)\\.ts$', '^app/(main|early)\\.ts$', '^app/testing/', ...SPARE],
        reachable: false,
      },
    },
    {
      name: 'page-without-demo',
      comment: 'The page does not know the demo: only tests may use its records.',
      severity: 'error',
      from: { path: '^app/', pathNot: '\\.spec\\.ts$|^app/testing/' },
      to: { path: '^(demo|e2e|tools)/' },
    },
  ],
  options: {
    doNotFollow: { path: 'node_modules' },
    tsPreCompilationDeps: true,
    tsConfig: { fileName: 'tsconfig.json' },
    enhancedResolveOptions: { extensions: ['.ts', '.js', '.json'] },
  },
};
