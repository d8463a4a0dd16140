/*
 * Puts its own object into the pointer data before the click's listeners run.
 */
#include "framework/components/ComponentPointerClickHandler.h"

#include "engine/ui/PointerData.h"

COMPONENT(ComponentPointerClickHandler);

void ComponentPointerClickHandler::OnPointerClick(PointerData& data) {
  data.clickedObject = &GetObject();
  OnClickEvent(data);
}
