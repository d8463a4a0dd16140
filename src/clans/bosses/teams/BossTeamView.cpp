/*
 * Draws a captain's team from one TeamData: the captain, the helper places, the summed skill
 * bonus, the time left and a title. The team view deals the helpers out to its places by index,
 * and a place draws itself from the record it is given. A press on a place opens a menu or goes
 * out as an event, which the team view passes on. Only the rating is listened to here, so a new
 * list of helpers shows after SetTeamInfoData is called again.
 */
#include "clans/bosses/teams/BossTeamView.h"

#include "clans/bosses/teams/BossMenu.h"
#include "clans/chat/ChatTexts.h"
#include "data/player/UserData.h"
#include "data/rows/DicPlayerExt.h"
#include "engine/text/EscapeMarkup.h"
#include "engine/text/Format.h"
#include "engine/ui/PointerData.h"
#include "framework/Debug.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/DicPlayer.pb.h"

COMPONENT(boss::BossTeamCaptainView);
COMPONENT(boss::BossTeamAssistantView);
COMPONENT(boss::BossTeamView);

using GameLocalization::GetValue;

namespace boss {
namespace {

// The level counter comes as the Authored field, not as a reference, because a template may leave
// it out and it has to be tested first.
void ShowFace(GameAssetViewRawImage& avatar, const Authored<LevelCounter>& level, const UserData& user) {
  avatar.SetAssetId(user.Apr() ? AprDicExt::Get128AssetId(*user.Apr()->Data()) : "");
  if (level) {
    level->SetLevel(user.Level());
  }
}

std::string CultIcon(const Row<protocol::dic::CultDic>& cult) {
  return cult ? CultDicExt::GetIcon64AssetId(*cult) : "";
}

/// What has run out isn't shown.
void ShowTime(SceneObject& group, AbstractBacktimeView& view, const Ref<BackTime>& time) {
  // Zero counts as run out. The view below gets the value even when it is none, so a place that
  // changes hands isn't left with the time of the one before.
  group.SetActive(time && time->Backtime() > 0);
  view.SetBackTime(time);
}

}  // namespace

// A captain

void BossTeamCaptainView::Awake() {
  Listen(_clickHandler, &ComponentPointerClickHandler::OnClickEvent,
         {this, &BossTeamCaptainView::HandleClicked});
}

void BossTeamCaptainView::SetCaptainData(const Ref<TeamCaptainData>& value) {
  _captainData = value;
  // With none the former face stays drawn, but HandleClicked finds no data and opens no menu.
  if (value) {
    ShowFace(*_avatar, _levelCounter, *value->UserData());
  }
}

void BossTeamCaptainView::HandleClicked(PointerData& data) {
  if (_captainData) {
    ShowMenu(_captainData, data.position);
  }
}

// A helper

void BossTeamAssistantView::Awake() {
  Listen(_clickHandler, &ComponentPointerClickHandler::OnClickEvent,
         {this, &BossTeamAssistantView::HandleClicked});
}

// A place is filled again and again, so what the former helper showed has to be hidden or replaced
// here, also when the place becomes free.
void BossTeamAssistantView::SetAssistantData(const Ref<TeamAssistantData>& value) {
  _assistantData = value;
  _takenPlace->SetActive(static_cast<bool>(value));
  if (_freePlace) {
    _freePlace->SetActive(!value);
  }
  if (value) {
    ShowFace(*_avatar, _levelCounter, *value->UserData());
  } else {
    _avatar->SetAssetId("");
  }
  ShowBonuses();
  _timeIcon->SetActive(value && value->IsInvited());
  ShowTime(*_backtimeGroup, *_backtimeView, value ? value->BackTime : Ref<BackTime>());
}

void BossTeamAssistantView::ShowBonuses() {
  const auto& data = _assistantData;
  // Without a skill bonus only this part is hidden. The cult bonus below shows for each helper, so
  // 15 percent reads as +15%.
  _skillBonusView->GetObject().SetActive(data && data->SkillBonus);
  if (data && data->SkillBonus) {
    _skillBonusView->SetSkill(*data->SkillBonus);
  }
  _cultBonusView->GetObject().SetActive(static_cast<bool>(data));
  if (data) {
    _cultBonusView->SetIconAssetId(CultIcon(data->UserData()->CultDic()));
    _cultBonusView->SetValue(Compose("+{0}%", {data->CultBonusPercent}));
  }
}

void BossTeamAssistantView::HandleClicked(PointerData& data) {
  // Whoever hears of it may seat somebody else here.
  const auto assistant = _assistantData;
  if (!assistant || _disableContextMenu) {
    ClickEvent(assistant);
  } else {
    ShowMenu(assistant, data.position);
  }
}

// The team

void BossTeamView::Awake() {
  for (const auto& place : _assistantViews.All()) {
    // The places stay the same while their helpers change, so listening once is enough.
    Listen(place, &BossTeamAssistantView::ClickEvent, {this, &BossTeamView::HandleAssistantClicked});
  }
}

void BossTeamView::SetTeamInfoData(const Ref<TeamData>& value) {
  // Comes before ListenToData below, so that it concerns the former team and not the new one.
  ForgetData();
  _teamInfoData = value;
  ShowAssistants(value ? value->Assistants() : std::vector<Ref<TeamAssistantData>>());
  _totalSkillBonus->ShowTotal(value ? value->TotalSkillBonus() : Skill(), *_totalSkillBonusLabel);
  ShowTime(*_backtimeGroup, *_backtimeView, value ? value->TimeoutBacktimer() : Ref<BackTime>());
  // Without a team the places, the total and the time are already emptied above; captain and title
  // keep what they showed.
  if (value) {
    ListenToData(value, &TeamData::CaptainRatingChangedEvent, {this, &BossTeamView::ShowTitle});
    _captainView->SetCaptainData(value->Captain());
    ShowTitle();
  }
}

void BossTeamView::ShowAssistants(const std::vector<Ref<TeamAssistantData>>& assistants) {
  const auto places = _assistantViews.All();
  if (assistants.size() > places.size()) {
    Debug::LogError(
        "BossCaptainTeamView: @TeamInfoData len of mercenaries array is greater then num of visual items");
  }
  // With five places and two helpers, the last three places get none and turn free. Helpers beyond
  // the last place are only logged, not shown.
  for (size_t i = 0; i < places.size(); ++i) {
    places[i]->SetAssistantData(i < assistants.size() ? assistants[i] : Ref<TeamAssistantData>());
  }
}

// Needs a team, so it is called only once one is set. CaptainsCount is a plain field that raises
// no event: a new count shows with the next rating or the next SetTeamInfoData.
void BossTeamView::ShowTitle() {
  const TeamData& team = *_teamInfoData;
  _title->SetText(
      chat::FillText(GetValue(team.IsMyTeam() ? "BOSS/CAPTAIN_TITLE_MY" : "BOSS/CAPTAIN_TITLE_OTHER"),
                     {{"captain_place", std::to_string(team.MyRatingPlace())},
                      {"captains_count", std::to_string(team.CaptainsCount)},
                      {"captain_nick", EscapeMarkup(team.Captain()->UserData()->Nick())}}));
}

void BossTeamView::SetBossInfo(const BossInfo& value) {
  const auto& cult = value.DominateCultDic;
  // Without a dominating cult the container is hidden, and icon and title inside it keep their old
  // values unseen.
  _dominateCultContainer->SetActive(static_cast<bool>(cult));
  if (cult) {
    _dominateCultIcon->SetAssetId(CultIcon(cult));
    _dominateCultTitle->SetText(CultDicExt::GetTitle(*cult));
  }
}

}  // namespace boss
