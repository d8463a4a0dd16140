/*
 * Registers `IntegerValuePicker`, which `ValuePicker.h` provides, as a component.
 */
#include "ui/controls/ValuePicker.h"

COMPONENT(IntegerValuePicker);
