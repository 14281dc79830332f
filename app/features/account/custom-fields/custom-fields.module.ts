import { angular, configure, inject } from '@app/kit';
import {
  $txCustomField,
  $txCustomFieldGroup,
  $txCustomFieldValue,
} from '@app/data/custom-fields/custom-fields.models';

export const customFieldsModule = angular.module('tarvix.components.custom-fields', []);

configure(customFieldsModule, () =>
  inject('$txBootstrapperProvider').query($txCustomFieldValue, $txCustomField, $txCustomFieldGroup),
);
