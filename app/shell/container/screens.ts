// The first screen of the phone build that serves all events.
import './container/container.component';
