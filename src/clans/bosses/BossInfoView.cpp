/*
 * Puts a boss on the screen: title, picture, time left, skills, the cult he fears, health and a
 * block for each way to attack him. Show fills all but those blocks. SetAttackOptions builds them
 * and ShowAttackable switches the ones that exist, so it has to come after. A click in a block is
 * passed on through the view's own event.
 */
#include "clans/bosses/BossInfoView.h"

#include "clans/bosses/BossInstanceModel.h"
#include "data/player/UserData.h"
#include "data/rows/DicPlayerExt.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModBoss.pb.h"

COMPONENT(boss::BossSkillInfoView);
COMPONENT(boss::BossInfoView);

using GameLocalization::GetValue;

namespace boss {

void BossInfoView::Awake() {
  Listen(_infoButton, &Button::ClickedEvent, {this, &BossInfoView::SwitchSkills});
}

void BossInfoView::Show(const BossInstanceModel& model) {
  const BossInfo& info = *model.BossInfo();
  const auto& monster = *info.MonsterDic;
  _wiki->SetData(monster.monster_id(), model.InstanceInfo()->type());
  _avatar->SetAssetId(info.FigureAssetId());
  _titleWithLevel->SetTitle(MonsterDictExt::GetTitle(monster));
  _titleWithLevel->SetLevel(monster.level());
  _backtimeView->SetBackTime(model.NextPhaseBacktime());
  _skillsInfoView->SetSkills(model.User(), info.BossSkills);
  _skillsInfoView->SetDescription(MonsterDictExt::GetDescription(monster));
  ShowDominateCult(info.DominateCultDic);
  ShowHealth(model);
}

void BossInfoView::ShowDominateCult(const Row<protocol::dic::CultDic>& cult) {
  // The icon is hidden without a cult, but the text below is set in both cases, so nothing stays
  // from a boss shown before.
  _dominateCultIcon->GetObject().SetActive(static_cast<bool>(cult));
  if (cult) {
    _dominateCultIcon->SetAssetId(CultDicExt::GetIcon64AssetId(*cult));
  }
  _skillsInfoView->SetDominateCultDescription(
      cult ? StringExt::Replacer(GetValue("BOSS/DOMINATE_CULT_DESC"),
                                 {{"cult_title", CultDicExt::GetTitle(*cult)}})
           : GetValue("BOSS/NO_DOMINATE_CULT"));
}

void BossInfoView::ShowHealth(const BossInstanceModel& model) {
  // Stores the new health and keeps the old one to compare. A fall from 500 to 450 shakes the
  // picture. The first call starts from 0, so it never counts as a hit.
  const uint64_t before = std::exchange(_shownHealth, model.CurrentHealth());
  if (_shownHealth < before) {
    // Somebody has hit him.
    _hit.Complete();
    _hit = Tween::PunchPosition(_avatar, {14, 0, 0}, 0.5f);
  }
  _progressBar->SetValue(model.CurrentHealthPercent());
  _healthLabel->SetText(model.HealthBarValue());
}

void BossInfoView::SetAttackOptions(const std::vector<Ref<BossAttackOption>>& options) {
  // Blocks of an earlier call go first, so the options can be set again.
  for (const auto& view : std::exchange(_attackOptionViews, {})) {
    view->GetObject().Destroy();
  }
  for (const auto& option : options) {
    const auto view = _attackOptionTemplate.Make(_attackOptionContainer.Get());
    view->AttackButtonClickEvent += {this, &BossInfoView::HandleAttack};
    view->SetData(option);
    _attackOptionViews.push_back(view);
  }
}

void BossInfoView::ShowAttackable(const BossInstanceModel& model) {
  for (const auto& view : _attackOptionViews) {
    view->SetAttackable(model.IsAlive());
  }
}

}  // namespace boss
