#pragma once

#include "data/tables/DictExt.h"
#include "ui/lists/SelectableListElement.h"
#include "ui/states/ComponentWithStates.h"

class Button;
class DeselectableGenericFilterView;
class GameRawImage;
class Text;

/// One of the faces with which a cult's mage can begin.
class GenderListElement;
class GenderListElementArgs final : public SelectableListElementArgs<GenderListElement> {
 public:
  explicit GenderListElementArgs(::Row<protocol::dic::AprDic> apr) : AprDic(std::move(apr)) {}

  const ::Row<protocol::dic::AprDic> AprDic;
};

class GenderListElement final : public SelectableListElement<GenderListElementArgs> {
 private:
  void ApplyArgs() override;

  Authored<GameRawImage> _face{"_face"};
};

/// A fixed number of faces, of which one is chosen.
class GenderSelector final : public Component {
 public:
  /// Those beyond the last place are left out.
  void Init(const std::vector<Ref<GenderListElementArgs>>& genders);
  /// -1 if none is chosen.
  int SelectedIndex() const;

 private:
  AuthoredList<GenderListElement> _genders{"_genders"};
};

enum class NickInputFiledStates { Unknown, Idle, Error };

/// How the field for the name looks.
class NickInputField final : public ComponentWithStates<NickInputFiledStates> {};

enum class SpellsAndCultDescriptionPanelState { Unknown, Open, Close };

/// What the chosen cult is like and can do. It is opened to be read.
class SpellsAndCultDescriptionPanel final : public ComponentWithStates<SpellsAndCultDescriptionPanelState> {
 public:
  void Awake() override;

 private:
  Authored<Button> _openBtn{"_openBtn"};
  Authored<Button> _closeBtn{"_closeBtn"};
};

/// What a spell does. A press puts it away.
class RegistrationTitleDescription final : public Component, public IPointerClickHandler {
 public:
  Text& Title() const { return *_title; }
  Text& Description() const { return *_description; }

  void OnPointerClick(PointerData& data) override;

 private:
  Authored<Text> _title{"_title"};
  Authored<Text> _description{"_description"};
  Authored<DeselectableGenericFilterView> _spells{"_spells"};
};

/// So much of one resource.
class RegistrationResourceView final : public Component {
 public:
  GameRawImage& Icon() const { return *_icon; }
  void SetIconAssetId(const std::string& assetId);
  void SetValue(const std::string& value);

 private:
  Authored<GameRawImage> _icon{"_icon"};
  Authored<Text> _label{"_label"};
};

/// What a new player begins with. A press shows or hides it.
class RegistrationRewardsView final : public Component, public IPointerClickHandler {
 public:
  void Add(const std::string& iconAssetId, double amount);
  void Toggle();

  void OnPointerClick(PointerData&) override { Toggle(); }

 private:
  Template<RegistrationResourceView> _registrationResourceTemplate{"registrationResourceTemplate"};
  Authored<SceneObject> _resourceContainer{"_resourceContainer"};
};
