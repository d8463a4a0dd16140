#pragma once

#include "ui/assets/GameImage.h"
#include "ui/elements/IDiscountTarget.h"
#include "ui/elements/LevelCounter.h"
#include "ui/IGuideTarget.h"
#include "ui/lists/SelectorGenericList.h"

class IDiscountHandler;
namespace protocol::dic {
class SpellDic;
}

class SpellItemArgs final : public GenericListElementArgs {
 public:
  SpellItemArgs(uint32_t spellId, uint32_t level, std::string imageAssetId, bool isLearning = false);
  SpellItemArgs(const protocol::dic::SpellDic& spell, uint32_t level);
  ~SpellItemArgs() override;

  uint32_t SpellId = 0;
  std::string ImageAssetId;
  /// 0 if it isn't learnt yet.
  uint32_t Level = 0;
  bool IsLearning = false;
  /// If it can be learnt here: tells whether that costs less just now.
  Ref<IDiscountHandler> DiscountHandler;
};

/// A spell's picture with its level: alone, in a row that tells of it, or in a list to choose from. It is
/// grey while the spell isn't learnt.
class SpellItem final : public SelectedGenericListElement<SpellItemArgs>, public IDiscountTarget {
 public:
  void SetSelected(bool selected) override;
  const std::vector<protocol::consts::DiscountTargets>& DiscountTargets() const override;
  void Setup(const std::vector<Ref<IDiscountArgs>>& discounts) override;
  /// Nobody hears of its clicks any more, and it goes.
  void Close();

 private:
  void OnInit(const Ref<SpellItemArgs>& args) override;

  Authored<GameImage> _spellGameImage{"_spellGameImage"};
  Authored<SceneObject> _selectedImage{"_selectedImage", Field::MAY_MISS};
  /// Where it misses, the level doesn't matter.
  Authored<LevelCounter> _levelCounter{"_levelCounter", Field::MAY_MISS};
  Authored<SceneObject> _learningEffect{"_learningEffect", Field::MAY_MISS};
  Authored<SceneObject> _discountWidget{"_discountWidget", Field::MAY_MISS};
  /// What is coloured as long as the spell is.
  Authored<SceneObject> _ground{"_ground", Field::MAY_MISS};
  Authored<std::string> _learntLook{"_learntLook"};
};
