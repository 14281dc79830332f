// What the people's states show: loaded when the first of them is opened.
import './people-module/people-module.component';
import './person-card/person-card.component';
import './whos-attending/whos-attending.component';
