#pragma once

#include "engine/scene/AuthoredRecords.h"
#include "views/info/TitleRowView.h"

/// Shows rows one below the other, each by the template that belongs to its type. The templates stand in
/// `InformationRowTemplates`.
class InformationRowsView : public Component {
 public:
  /// Destroys all that stands in it.
  virtual void RemoveAll();

 protected:
  /// As the last one; an empty row is a separator. None for a separator, and for a row whose type has no
  /// template: that is logged and left out.
  Ref<TitleRowView> AddRow(const Ref<CommonRow>& row);

 private:
  struct RowTemplateConfig {
    Authored<InformationRowTypes> Type{"type", InformationRowTypes::TITLE};
    Template<TitleRowView> RowTemplate{"template"};
  };

  AuthoredRecords<RowTemplateConfig> _templatesByTypes{"_templatesByTypes"};
  Template<SceneObject> _separatorTemplate{"_separatorTemplate"};
};
