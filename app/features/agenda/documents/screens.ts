// What the documents' states show: loaded when the first of them is opened.
import './documents-module/documents-module.component';
import './documents-module/documents-module-list.component';
