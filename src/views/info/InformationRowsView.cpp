/*
 * Makes the view for a row from the template configured for its type. `AddRow` only creates the
 * view; the caller gives it the data.
 */
#include "views/info/InformationRowsView.h"

#include "framework/Debug.h"

void InformationRowsView::RemoveAll() {
  for (const auto& child : GetObject().Children()) {
    child->Destroy();
  }
}

Ref<TitleRowView> InformationRowsView::AddRow(const Ref<CommonRow>& row) {
  // Has to come first, since the lookup below reads the row's type.
  if (!row) {
    _separatorTemplate.Make(*this);
    return nullptr;
  }
  const auto* config =
      _templatesByTypes.Find([&](const RowTemplateConfig& one) { return *one.Type == row->Type; });
  if (!config) {
    Debug::LogWarning("There is no template for {} [{}]", EnumName(row->Type), row->Title);
    return nullptr;
  }
  return config->RowTemplate.Make(*this);
}
