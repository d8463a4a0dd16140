/*
 * Holds just the COMPONENT entry of RadioButton, whose members are inline.
 */
#include "ui/states/RadioButton.h"

COMPONENT(RadioButton);
