#pragma once

#include "views/info/ArtifactInfoProvider.h"
#include "views/info/InformationRowsView.h"

class RequirementsView;

/// All there is to know about an item: `_box->SetData(Make<ArtifactInfoProvider>(...))`. Below its rows
/// stands what dismantling it asks of the player and of the target.
class ArtifactInformationBox final : public InformationRowsView {
 public:
  const Ref<ArtifactInfoProvider>& Data() const { return _data; }
  void SetData(const Ref<ArtifactInfoProvider>& data);
  /// Takes the rows away. Call it before you give it another provider.
  void ResetInfo();

 private:
  void HandleDataChanged();
  void ShowRequirements();

  Authored<RequirementsView> _requirementsView{"_requirementsView"};
  Authored<SceneObject> _requirementsViewSeparator{"_requirementsViewSeparator"};
  Authored<RequirementsView> _targetRequirementsView{"_targetRequirementsView"};
  Authored<SceneObject> _targetRequirementsViewSeparator{"_targetRequirementsViewSeparator"};
  Ref<ArtifactInfoProvider> _data;
};

/// The box in the windows about an item.
class ArtifactInfoPropertiesView final : public Component {
 public:
  const Ref<ArtifactInfoProvider>& InfoProvider() const { return _infoProvider; }
  void SetInfoProvider(const Ref<ArtifactInfoProvider>& value);
  void ResetInfo();

 private:
  Authored<ArtifactInformationBox> _artifactinfoBox{"_artifactinfoBox"};
  Ref<ArtifactInfoProvider> _infoProvider;
};
