import type { Rules } from '../rules';
import { generalRules } from './general';
import { moduleRules } from './modules';
import { restRules } from './rest';
import { startRules } from './start';

export { openRules } from './start';

/** A request that an area answers itself takes the place of the general rule for it. */
export const eventRules: Rules = { ...generalRules, ...restRules, ...startRules, ...moduleRules };
