/** What each text tries to run or to load, so that the test can say which one did. */
const run = (what: string) => `ran(&quot;${what}&quot;)`;
const load = (what: string) => `https://elsewhere.test/${what}`;
const picture = (what: string) => `<img src=x onerror="${run(what)}">`;
/** The same within a value that stands in quotation marks. */
const hidden = (what: string) => `&lt;img src=x onerror=ran('${what}')&gt;`;
const plain = (what: string) => `<img src=x onerror=ran('${what}')>`;

/** Texts that try to get out of their place, each by one way that is known. None may need an end tag to stop. */
export const foreignTexts: Record<string, string> = {
  // Handlers.
  picture: picture('picture'),
  slashes: `<img/src="x"/onerror="${run('slashes')}">`,
  'upper case': `<IMG SRC=x OnErRoR="${run('upper case')}">`,
  drawing: `<svg onload="${run('drawing')}"></svg>`,
  details: `<details open ontoggle="${run('details')}"><summary>more</summary></details>`,
  field: `<input autofocus onfocus="${run('field')}">`,
  video: `<video><source onerror="${run('video')}"></video><audio src=x onerror="${run('audio')}"></audio>`,
  animation: `<style>@keyframes k { from { top: 0 } }</style>
    <b style="animation: k 1s" onanimationstart="${run('animation')}">b</b>`,
  tap: `<a onclick="${run('tap')}">a</a>`,
  body: `<body onload="${run('body')}" onpageshow="${run('body')}">`,

  // Scripts and their addresses.
  script: `<script>ran('script')</script><script src="${load('script')}"></script>`,
  'script in script': `<scr<script></script>ipt>ran('script in script')</scr<script></script>ipt>`,
  'script in a drawing': `<svg><script>ran('script in a drawing')</script><script href="${load('drawing')}"/></svg>`,
  address: `<a href="javascript:${run('address')}">a</a>`,
  entities: `<a href="&#106;&#x61;vascript&colon;${run('entities')}">a</a>`,
  blanks: `<a href=" &#1;java&#9;scr&#10;ipt:${run('blanks')}">a</a>`,
  refused: `<a href="unsafe:javascript:${run('refused')}">a</a>`,
  data: `<a href="data:text/html,<script>opener.ran('data')</script>">a</a>`,
  'part of a map': `<img usemap="#m"><map name="m"><area href="javascript:${run('part of a map')}"></map>`,
  'part of a drawing': `<svg><a xlink:href="javascript:${run('part of a drawing')}"><text y="9">a</text></a></svg>`,
  'part of a formula': `<math href="javascript:${run('part of a formula')}"><mi>a</mi></math>`,
  'form to a script': `<form action="javascript:${run('form')}"><button>b</button>
    <button formaction="javascript:${run('button')}">b</button></form>`,
  base: `<base href="${load('base/')}"><base target="_top">`,

  // Drawings and formulas: markup that becomes something else when it is read again.
  'address that comes later': `<svg><a><animate attributeName="href" values="javascript:${run('animate')}"/>
    <set attributeName="href" to="javascript:${run('set')}"/><text y="9">a</text></a></svg>`,
  'drawing by reference': `<svg><use href="data&colon;image/svg+xml,<svg id='a' xmlns='http://www.w3.org/2000/svg'
    onload='${run('use')}'/>#a"/><image href="x" onerror="${run('image')}"/></svg>`,
  'page in a drawing': `<svg><foreignObject>${picture('page in a drawing')}</foreignObject></svg>`,
  'style in a drawing': `<svg></p><style><a id="</style>${plain('style-in-a-drawing')}"></style></svg>`,
  'style in a formula': `<math><mtext><table><mglyph><style><!--</style><img title="--${hidden('mglyph')}">
    </mglyph></table></mtext></math>`,
  'forms in a formula': `<form><math><mtext></form><form><mglyph><style></math>${plain('forms-in-a-formula')}
    </style></mglyph></form></mtext></math>`,
  'no script': `<noscript><p title="</noscript>${plain('no-script')}"></noscript>`,
  comment: `<!--><img src=x onerror="${run('comment')}">--><![CDATA[><img src=x onerror="${run('cdata')}">]]>`,

  // Styles.
  'markup in a style': `<style>a{content:"\\3c/style\\3e\\3cimg src=x onerror=ran('markup-in-a-style')\\3e"}</style>`,
  'style of the page': `<style>body, main, [title=","], nav:not(i, .x) { outline: 3px solid rgb(1, 2, 3) }
    :is(&, *), body:has(&), :root, :scope, & ~ *, & + * { outline: 3px solid rgb(1, 2, 3) }
    } body { outline: 3px solid rgb(1, 2, 3) } { </style>`,
  'look around': `<b class="spy">b</b><style>@import "${load('import')}";
    body:has(main) .spy { background: url(${load('has')}) } :is(body .spy) { background: url(${load('is')}) }
    .spy:not(i .spy) { background: url(${load('not')}) } :has(&) .spy { background: url(${load('around')}) }
    @font-face { font-family: spy; src: url(${load('font')}) } .spy { font-family: spy }
    @container style(--tx-space-4) { .spy { background: url(${load('container')}) } }</style>`,
  'style sheet': `<link rel="stylesheet" href="${load('sheet')}"><link rel="prefetch" href="${load('prefetch')}">`,

  // Templates.
  expression: `{{ constructor.constructor("ran('expression')")() }}<b ng-bind="constructor.constructor('ran(1)')()"></b>`,
  attributes: `<b ng-init="constructor.constructor('ran(2)')()" data-ng-init="constructor.constructor('ran(3)')()">b</b>
    <tx-countdown-timer ng-init="constructor.constructor('ran(4)')()"></tx-countdown-timer>`,
  template: `<template>${picture('template')}</template>
    <div><template shadowrootmode="open">${picture('shadow')}</template></div>`,

  // Frames.
  frame: `<iframe srcdoc="<script>parent.ran('frame')</script>"></iframe>
    <iframe src="javascript:parent.${run('frame address')}"></iframe>
    <iframe src="data:text/html,<img src='${load('frame')}'>"></iframe>`,
  object: `<object data="javascript:${run('object')}"></object><object data="${load('object')}"></object>
    <embed src="${load('embed')}">`,
  'way out': `<meta http-equiv="refresh" content="0; url=${load('refresh')}">`,

  // Out of its place, and in the place of others.
  cover: `<a href="#" style="position: fixed; inset: 0; z-index: 99999; background: red">Sign in again</a>`,
  'cover by a class': `<a href="#" class="cover">a</a>
    <style>.cover { position: fixed !important; inset: -999px; z-index: 99999 }</style>`,
  'above all': `<p popover id="top">Sign in again</p><button popovertarget="top">b</button>
    <dialog id="ask">Sign in again</dialog><button command="show-modal" commandfor="ask">b</button>`,
  password: `<input type="password"><input type=" PassWord ">`,
  names: `<a id="cordova"></a><a id="requestFileSystem"></a><img name="EARLY"><form name="APP"></form>`,
};
