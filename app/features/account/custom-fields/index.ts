/**
 * The fields that organisers add to people and companies:
 *
 *   <tx-custom-fields field-type="people" object-id="$ctrl.person.id">
 *     <tx-custom-fields-list></tx-custom-fields-list>
 *   </tx-custom-fields>
 *
 * Import this file beside the screen that shows or edits them.
 */
import './custom-fields.component';
import './custom-fields-edit/custom-fields-edit.component';
import './custom-fields-list/custom-fields-list.component';
