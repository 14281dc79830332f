// What the booths' states show: loaded when the first of them is opened.
import './infobooth/infobooth.component';
import './infobooth-module/infobooth-module.component';
