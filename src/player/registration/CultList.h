#pragma once

#include "data/tables/DictExt.h"
#include "ui/lists/SelectorGenericList.h"

class Graphic;
class GameRawImage;
class SpellsAndCultDescriptionPanel;

class CultListElementArgs final : public GenericListElementArgs {
 public:
  explicit CultListElementArgs(Row<protocol::dic::CultDic> cult) : CultDic(std::move(cult)) {}

  const Row<protocol::dic::CultDic> CultDic;
};

/// A cult's sign on the wheel of cults.
class CultListElement final : public SelectedGenericListElement<CultListElementArgs> {
 public:
  GameRawImage& CultImage() const { return *_cultImage; }
  void SetSelected(bool selected) override;

 private:
  void OnInit(const Ref<CultListElementArgs>& args) override;

  Authored<GameRawImage> _cultImage{"_cultImage"};
  /// Behind the sign, only of the chosen one.
  Authored<SceneObject> _selectedImage{"_selectedImage"};
};

using CultSelectorListArgs = SelectedGenericListArgs<CultListElementArgs>;

/// All cults round a wheel.
class CultSectorList final : public SelectorGenericList<CultSelectorListArgs, CultListElement> {
 public:
  void Init(const CultSelectorListArgs& args) override;

 private:
  Authored<float> _radius{"_radius", 229};
};

/// Dims the cults that aren't chosen while their description is read.
class CultsFade final : public Component {
 public:
  void Reevaluate();

  void Awake() override;

 private:
  Authored<SceneObject> _cultsLementsOwner{"_cultsLementsOwner"};
  Authored<SpellsAndCultDescriptionPanel> _panel{"_panel"};
};
