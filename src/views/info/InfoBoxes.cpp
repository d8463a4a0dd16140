/*
 * Drives boxes whose rows are built only while they are unfolded, and fills them with a player's
 * skills or ratings. Setters store the data and call `UpdateInfo`, which either rebuilds the rows
 * through `FillInfo` or marks the box stale. `_visible` follows both the folding and the engine's
 * enable and disable calls, and a stale box catches up when it is enabled again.
 */
#include "views/info/InfoBoxes.h"

#include "data/rows/DicContestsExt.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/Game.h"
#include "framework/Collections.h"
#include "protocol/Common.pb.h"
#include "protocol/DicContests.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "views/tooltips/SkillToolTipInUserInfoView.h"

namespace {

/// Of the common ratings, from 1.
constexpr uint32_t RATING_TYPES = 11;

Dicts Tables() { return Game::Instance()->Get<IDictProvider>()->D(); }

}  // namespace

void BaseInfoBox::SetVisible(bool isVisible) {
  // `_visible` already has the new value when the handler runs, and asking for the present state
  // does nothing.
  if (std::exchange(_visible, isVisible) != isVisible) {
    HandleVisibleChanged();
  }
}

void BaseInfoBox::OnEnable() {
  _visible = true;
  if (_isStale) {
    UpdateInfo();
  }
}

void BaseInfoBox::UpdateInfo() {
  // Data set while the box is off only leaves this mark, which `OnEnable` turns into a refill.
  _isStale = !_visible;
  if (_visible) {
    RemoveAll();
    FillInfo();
  }
}

bool BaseInfoBox::SwitchVisible() {
  SetVisible(!_visible);
  return _visible;
}

void BaseInfoBox::HandleVisibleChanged() {
  const bool isVisible = _visible;
  // Cleared before `SetActive`, which may call `OnEnable` at once; a stale mark would fill the box
  // there and again below.
  _isStale = false;
  GetObject().SetActive(isVisible);
  // An object above may be off.
  _visible = isVisible;
  if (isVisible) {
    UpdateInfo();
  }
}

void BaseInfoBox::RemoveAll() {
  for (const auto& child : _content->Children()) {
    child->Destroy();
  }
}

void SkillRow::Init(const Ref<UserData>& user, const Row<protocol::dic::UserSkillDic>& skillDic,
                    const SkillData& skill) {
  _user = user;
  _skillDic = skillDic;
  _skillData = skill;
  // A skill without a table entry still gets a row, with its value but no name or icon.
  SetTitle(skillDic ? UserSkillDicExt::GetTitle(*skillDic) : "");
  SetIconAssetId(skillDic ? UserSkillDicExt::GetIconAssetId(*skillDic) : "");
  SetTextValue(skill.ToFormattedString());
}

Ref<BaseToolTipData> SkillRow::GetData() {
  return Make<ToolTipData<SkillToolTipInUserInfoVO>>(
      SkillToolTipInUserInfoView::TOOL_TIP_ID,
      SkillToolTipInUserInfoVO{.SkillDic = _skillDic, .User = _user, .SkillData = _skillData});
}

void SkillsInfoView::SetSkills(Ref<UserData> user, SkillCollection skills) {
  _user = std::move(user);
  _userSkills = std::move(skills);
  UpdateInfo();
}

void SkillsInfoView::FillInfo() {
  int32_t index = 0;
  const Dicts dicts = Tables();
  for (const auto& [id, skill] : _userSkills) {
    const auto row = _skillTemplate.Make(&Content());
    row->SetIndex(index++);
    row->Init(_user, DictExt::GetUserSkillDic(dicts, id), skill);
  }
}

void UserRatingView::SetUser(Ref<UserData> user) {
  _user = std::move(user);
  UpdateInfo();
}

void UserRatingView::FillInfo() {
  // The old rows are already gone here, so the box stays empty until the next update.
  if (!_user || !_user->UserInfo()) {
    // Somebody else's are on their way.
    return;
  }
  int32_t index = 0;
  const Dicts dicts = Tables();
  const auto& ratings = _user->UserInfo()->common_ratings();
  // A kind stands where its number says, also if one before it has no row.
  for (uint32_t type = 1; type <= RATING_TYPES && static_cast<int>(type) <= ratings.size(); ++type) {
    if (const auto kind = DictExt::GetUserRatingKindDic(dicts, type)) {
      const auto row = _listElementTemplate.Make(&Content());
      row->SetIndex(index++);
      row->SetTitle(UserRatingKindDicExt::GetTitle(*kind));
      row->SetIconAssetId(UserRatingKindDicExt::GetIcon32AssetId(*kind));
      row->SetValue(static_cast<int64_t>(ratings[static_cast<int>(type) - 1]));
    }
  }
}

COMPONENT_INTERFACE(BaseInfoBox);
COMPONENT(SkillRow);
COMPONENT(SkillsInfoView);
COMPONENT(UserRatingView);
