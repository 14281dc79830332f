// What the questions' states show: loaded when the first of them is opened.
import './board/board.component';
import './questions-module/questions-module.component';
