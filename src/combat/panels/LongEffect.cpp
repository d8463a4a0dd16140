/*
 * Draws one effect's icon, frame, stack size and remaining turns, and hands the same effect to the
 * tooltip. `SetData` stores the effect and then runs the setup steps, which are virtual so that
 * `LongEffectV2` can take another picture, skip the colour and show a stack of one. An empty
 * effect is stored but changes nothing on screen, so hiding the icon is left to the caller.
 */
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
  // Passing the same object again redraws nothing, even if its turns or stack have changed inside
  // it.
  if (value == _data) {
    return;
  }
  _data = value;
  if (!_data) {
    return;
  }
  const protocol::dic::EffectDic& row = *_data->EffectDic;
  SetupIcon(*_data);
  GetRect().SetLook((row.flags() & protocol::consts::SELF_TARGET) != 0 ? *_goodLook : *_badLook);
  _stackField->SetText(*_stackValuePrefix + std::to_string(_data->CurrentStackSize));
  SetupVisibleStackValue(*_data);
  SetupColor(*_data);
  // One that lasts for the whole fight counts nothing down.
  ShowIf(*_stepsField, _data->Duration() <= 0 && _data->LeftTurns != 0);
  _stepsField->SetText(std::to_string(_data->LeftTurns));
}

void LongEffect::SetupIcon(const EffectData& data) {
  _image->SetAssetId(EffectDictExt::GetIconAssetId(*data.EffectDic));
}

void LongEffect::SetupColor(const EffectData& data) {
  // A text that can't be read as a colour falls back to `CLEAR`.
  _stepsField->SetColor(detail::FromText<Color>::Read(data.EffectDic->duration_color()).value_or(CLEAR));
}

void LongEffect::SetupVisibleStackValue(const EffectData& data) {
  // A stack of 1 shows no number, nor does an effect whose maximum is 1.
  ShowStackValue(data.MaxStack() >= 2 && data.CurrentStackSize >= 2);
}

void LongEffect::ShowStackValue(bool isShown) { ShowIf(*_stackField, isShown); }

Ref<BaseToolTipData> LongEffect::GetData() {
  return Make<ToolTipData<Ref<EffectData>>>(CombatLongEffectToolTipView::TOOL_TIP_ID, _data);
}

void LongEffect::OnEnable() {
  GetObject().SetLocalScale(1.5f);
  // Without this, switching the icon off and on within 0.4 seconds could leave two tweens working
  // on one scale.
  _tweenContainer.StopAllTweens();
  _tweenContainer.AddTween(Tween::Scale(*this, 1, ZOOM_OUT_DURATION));
}

void LongEffectV2::SetupIcon(const EffectData& data) {
  Image().SetAssetId(EffectDictExt::GetIcon44x44AssetId(*data.EffectDic));
}

void LongEffectV2::SetupVisibleStackValue(const EffectData& data) {
  ShowStackValue(data.CurrentStackSize >= 1);
}
