// What the game's states show: loaded when the first of them is opened.
import './challenge/challenge-response.component';
import './challenge/challenge.component';
import './challenges-module/challenges-module.component';
import './challenges-module/tabs.components';
