#include "combat/panels/LongEffect.h"

#include "combat/panels/CombatLongEffectToolTipView.h"
#include "data/rows/DicItemsExt.h"
#include "data/spells/SpellData.h"
#include "engine/scene/FromText.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicItems.pb.h"

COMPONENT(LongEffect);
COMPONENT(LongEffectV2);

namespace {

/// Tells the object around the icon, too.
void ShowIf(Text& field, bool isShown) { field.GetObject().Parent()->SetActive(isShown); }

}  // namespace

void LongEffect::SetData(const Ref<EffectData>& value) {
  if (value == _data) {
    return;
  }
  _data = value;
  if (!_data) {
    return;
  }
  SetupIcon(*_data);
  SetupColor(*_data);
  StackField().SetText(*_stackValuePrefix + std::to_string(_data->CurrentStackSize));
  SetupVisibleStackValue(*_data);
  ShowIf(*_stepsField, _data->Duration() <= 0);
  if (_data->LeftTurns != 0) {
    _stepsField->SetText(std::to_string(_data->LeftTurns));
  }
}

Ref<BaseToolTipData> LongEffect::GetData() {
  return Make<ToolTipData<Ref<EffectData>>>(CombatLongEffectToolTipView::TOOL_TIP_ID, _data);
}

void LongEffect::OnEnable() {
  GetObject().SetLocalScale(1.5f);
  _tweenContainer.StopAllTweens();
  _tweenContainer.AddTween(Tween::Scale(*this, 1, ZOOM_OUT_DURATION));
}

void LongEffect::SetupIcon(const EffectData& effect) {
  _image->SetAssetId(EffectDictExt::GetIconAssetId(*effect.EffectDic));
}

void LongEffect::SetupColor(const EffectData& effect) {
  _stepsField->SetColor(detail::FromText<Color>::Read(effect.EffectDic->duration_color()).value_or(CLEAR));
  const bool isGood = (effect.EffectDic->flags() & protocol::consts::SELF_TARGET) != 0;
  GetRect().SetLook(isGood ? *_goodLook : *_badLook);
}

void LongEffect::SetupVisibleStackValue(const EffectData& effect) {
  ShowIf(StackField(), effect.MaxStack() >= 2 && effect.CurrentStackSize >= 2);
}

void LongEffectV2::SetupIcon(const EffectData& effect) {
  Image().SetAssetId(EffectDictExt::GetIcon44x44AssetId(*effect.EffectDic));
}

void LongEffectV2::SetupVisibleStackValue(const EffectData& effect) {
  ShowIf(StackField(), effect.CurrentStackSize >= 1);
}
