import { KIT } from './kit';
console.log(KIT);
