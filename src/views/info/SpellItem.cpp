/*
 * Fills a spell's card from its arguments: `OnInit` sets the picture, level, learning effect and
 * ground, then settles the discount widget and the guide target. Parts that a template may lack
 * are tested before use, so one class serves plain and rich templates. `Setup` shows the discount
 * widget as soon as there is at least one discount.
 */
#include "views/info/SpellItem.h"

#include "data/rows/DicItemsExt.h"
#include "engine/ui/RectTransform.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicItems.pb.h"
#include "session/discounts/IDiscountHandler.h"

COMPONENT(SpellItem);

SpellItemArgs::SpellItemArgs(uint32_t spellId, uint32_t level, std::string imageAssetId, bool isLearning)
    : SpellId(spellId), ImageAssetId(std::move(imageAssetId)), Level(level), IsLearning(isLearning) {}
SpellItemArgs::SpellItemArgs(const protocol::dic::SpellDic& spell, uint32_t level)
    : SpellItemArgs(spell.spell_id(), level, SpellDicExt::GetIconAssetId(spell)) {}
SpellItemArgs::~SpellItemArgs() = default;

void SpellItem::SetSelected(bool selected) {
  SelectedGenericListElement::SetSelected(selected);
  if (_selectedImage) {
    _selectedImage->SetActive(selected);
  }
}

const std::vector<protocol::consts::DiscountTargets>& SpellItem::DiscountTargets() const {
  // Static because the caller gets a reference, which has to outlive the call.
  static const std::vector<protocol::consts::DiscountTargets> TARGETS{
      protocol::consts::NEUTRAL_AND_CULT_SPELLS};
  return TARGETS;
}

void SpellItem::Setup(const std::vector<Ref<IDiscountArgs>>& discounts) {
  if (_discountWidget) {
    _discountWidget->SetActive(!discounts.empty());
  }
}

void SpellItem::Close() {
  onClick.Clear();
  GetObject().Destroy();
}

void SpellItem::OnInit(const Ref<SpellItemArgs>& args) {
  // Grey needs both a counter and level 0: a template without a counter shows even an unlearnt
  // spell in colour.
  _spellGameImage->SetGrayscale(_levelCounter && args->Level == 0 ? 1 : 0);
  _spellGameImage->SetAssetId(args->ImageAssetId);
  if (_levelCounter) {
    _levelCounter->SetLevel(args->Level);
  }
  if (_learningEffect) {
    _learningEffect->SetActive(args->IsLearning);
  }
  if (_ground) {
    _ground->GetRect().SetLook(args->Level ? *_learntLook : "spell-none");
  }
  if (args->DiscountHandler) {
    args->DiscountHandler->Handle(Ref<SpellItem>(this));
  } else {
    // With no handler to ask, the widget is hidden here, or it would stay as it was.
    Setup({});
  }
  if (const auto target = Get<IGuideTarget>()) {
    target->GetComponent().SetEnabled(target->CheckParams({args->SpellId}));
  }
}
